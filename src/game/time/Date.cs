using core;

namespace time;

/// <summary>
/// A day of the village's calendar: twelve months of thirty days, and a week that begins anew on every 1 January.
/// Before and after look at the day and the month alone; the year takes no part.
/// </summary>
public readonly record struct Date(int date, Month month, int year)
{
    internal const int LastOfMonth = 30;
    private const int MonthsOfYear = 12;

    /// <summary>The day on which every story begins.</summary>
    public static readonly Date DayOne = new(1, Month.Jan, 1);

    /// <summary>Today in the village.</summary>
    public static Date Now => GLOBAL.CurrentDate;
    public static Date Tomorrow => Now.NextDay();

    /// <summary>Before a Monday it need not be a Sunday: the week begins anew with the year.</summary>
    public static Date Yesterday => FromDayOfStory(Now.GetDayOfStory() - 1);

    /// <summary>Whether it stands in a calendar. A damaged save may hold anything.</summary>
    public bool Exists() => date is > 0 and <= LastOfMonth && Enum.IsDefined(month) && year is > 0 and < 10_000;

    /// <summary>1 for 1 January, 360 for 30 December.</summary>
    public int GetDayOfYear() => LastOfMonth * (int)month + date;

    /// <summary>1 for the day on which every story begins.</summary>
    public int GetDayOfStory() => (year - 1) * LastOfMonth * MonthsOfYear + GetDayOfYear();

    /// <inheritdoc cref="GetDayOfStory"/>
    public static Date FromDayOfStory(int day)
    {
        (int year, int rest) = Math.DivRem(day - 1, LastOfMonth * MonthsOfYear);
        return new Date(rest % LastOfMonth + 1, (Month)(rest / LastOfMonth), year + 1);
    }

    public Weekday GetWeekday() => (Weekday)((GetDayOfYear() - 1) % 7);
    public bool IsToday() => this == Now;

    public bool IsAfter(Date other) => GetDayOfYear() > other.GetDayOfYear();
    public bool IsAtOrBefore(Date other) => !IsAfter(other);

    public Date NextDay()
    {
        if (date != LastOfMonth) return this with { date = date + 1 };
        return new Date(1, month.NextMonth(), month == Month.Des ? year + 1 : year);
    }

    public override string ToString() => $"{date}/{month}/{year}";
}
