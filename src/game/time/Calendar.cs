using core;

namespace time;

/// <summary>Months as they are written in the content: Mei is May, Des is December.</summary>
public enum Month { Jan, Feb, Mar, Apr, Mei, Jun, Jul, Aug, Sep, Oct, Nov, Des }

/// <summary>Day of the week, which begins on Monday.</summary>
public enum Weekday { Mon, Tue, Wed, Thu, Fri, Sat, Sun }

/// <summary>A set of weekdays.</summary>
[Flags]
public enum WeekdayFlags { None = 0, Mon = 1, Tue = 2, Wed = 4, Thu = 8, Fri = 16, Sat = 32, Sun = 64 }

/// <summary>Part of the day. The evening includes the night, until 3:00.</summary>
public enum DayPhase { Morning, Noon, Afternoon, Evening }

/// <summary>A set of parts of the day.</summary>
[Flags]
public enum DayPhaseMask { None = 0, Morning = 1, Noon = 2, Afternoon = 4, Evening = 8 }

/// <summary>Calculations with months, weekdays, parts of the day and minutes.</summary>
public static class Calendar
{
    public static Month NextMonth(this Month current) =>
        Enum.IsDefined(current) ? (Month)(((int)current + 1) % 12) : throw new ArgumentOutOfRangeException(nameof(current), current, null);

    /// <summary>The day after this one. Not used by the game.</summary>
    public static Weekday NextWeekday(this Weekday current) =>
        Enum.IsDefined(current) ? (Weekday)(((int)current + 1) % 7) : throw new ArgumentOutOfRangeException(nameof(current), current, null);

    /// <summary>Adds minutes to a time and a date, up to one day.</summary>
    public static (Time Time, Date Date) AddMinutes(Time time, Date date, int minutes)
    {
        int total = time.TotalMinutes() + minutes;
        return (new Time(total / 60 % 24, total % 60), total < 24 * 60 ? date : date.NextDay());
    }

    public static WeekdayFlags ToFlag(this Weekday day) =>
        Enum.IsDefined(day) ? (WeekdayFlags)(1 << (int)day) : throw new ArgumentOutOfRangeException(nameof(day), day, null);

    public static bool IsIn(this DayPhase phase, DayPhaseMask mask) =>
        Enum.IsDefined(phase) && mask.HasFlag((DayPhaseMask)(1 << (int)phase));

    /// <summary>Whether it is this part of the day now.</summary>
    public static bool IsDayTime(this DayPhase phase) => phase == GLOBAL.CurrentDayPhase;

    /// <summary>Whether it is one of these parts of the day now.</summary>
    public static bool IsDayTimeInMask(this DayPhaseMask mask) => GLOBAL.CurrentDayPhase.IsIn(mask);
}
