using System.Globalization;
using core;

namespace time;

/// <summary>A time of day in hours and minutes. Comparisons don't wrap around midnight: 00:30 is before 23:00.</summary>
public readonly record struct Time(int hour, int minutes)
{
    public static readonly Time _3AM = new(3, 0);
    public static readonly Time _6AM = new(6, 0);
    public static readonly Time _9AM = new(9, 0);
    public static readonly Time _10AM = new(10, 0);
    public static readonly Time _3PM = new(15, 0);
    public static readonly Time _7PM = new(19, 0);

    public static Time Now => GLOBAL.CurrentTime;

    /// <summary>Reads a time as written in the content: 07:30.</summary>
    public static Time Parse(string text)
    {
        bool isTime = TimeOnly.TryParseExact(text, "HH:mm", CultureInfo.InvariantCulture, DateTimeStyles.None, out TimeOnly time);
        return isTime ? new Time(time.Hour, time.Minute) : throw new FormatException($"\"{text}\" is not a time like 07:30");
    }

    /// <summary>Whether the time is valid. A damaged save may contain any numbers.</summary>
    public bool IsValid() => hour is >= 0 and < 24 && minutes is >= 0 and < 60;

    public bool IsNow() => this == Now;
    public int TotalMinutes() => hour * 60 + minutes;

    /// <summary>Minutes until it is the other time, today or tomorrow. Always less than a day.</summary>
    public int MinutesUntil(Time other) => (other.TotalMinutes() - TotalMinutes() + 24 * 60) % (24 * 60);

    public bool IsBefore(Time other) => TotalMinutes() < other.TotalMinutes();
    public bool IsAfter(Time other) => other.IsBefore(this);
    public bool IsAtOrBefore(Time other) => !IsAfter(other);
    public bool IsAtOrAfter(Time other) => !IsBefore(other);

    /// <summary>Part of the day for rules, dialogues and music.</summary>
    public DayPhase Phase() => PhaseWithNoonFrom(_10AM);

    /// <summary>Part of the day for the picture beside the clock, where noon starts an hour earlier.</summary>
    public DayPhase DayTime() => PhaseWithNoonFrom(_9AM);

    public override string ToString() => $"{hour:00}:{minutes:00}";

    private DayPhase PhaseWithNoonFrom(Time noon)
    {
        if (IsBefore(_3AM) || IsAtOrAfter(_7PM)) return DayPhase.Evening;
        if (IsBefore(noon)) return DayPhase.Morning;
        return IsBefore(_3PM) ? DayPhase.Noon : DayPhase.Afternoon;
    }
}
