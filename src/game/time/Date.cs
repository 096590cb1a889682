using core;

namespace time;

/// <summary>
/// A day in the game's calendar. A year has twelve months of thirty days, and always starts on a Monday.
/// </summary>
public readonly record struct Date(int date, Month month, int year)
{
    internal const int LastOfMonth = 30;
    private const int MonthsOfYear = 12;

    /// <summary>The first day of a new game.</summary>
    public static readonly Date DayOne = new(1, Month.Jan, 1);

    public static Date Now => GLOBAL.CurrentDate;
    public static Date Tomorrow => Now.NextDay();

    /// <summary>
    /// The day before today. Before a Monday it isn't always a Sunday, since every year starts on a Monday. On the first day of a new
    /// game, it isn't a valid date.
    /// </summary>
    public static Date Yesterday => FromDayOfStory(Now.GetDayOfStory() - 1);

    /// <summary>Whether the date is valid. A damaged save may contain any numbers.</summary>
    public bool IsValid() => date is > 0 and <= LastOfMonth && Enum.IsDefined(month) && year is > 0 and < 10_000;

    /// <summary>1 for 1 January, 360 for 30 December.</summary>
    public int GetDayOfYear() => LastOfMonth * (int)month + date;

    /// <summary>Number of days since the start of the game, counting the first day as 1.</summary>
    public int GetDayOfStory() => (year - 1) * LastOfMonth * MonthsOfYear + GetDayOfYear();

    /// <summary>Converts the result of <see cref="GetDayOfStory"/> back to a date.</summary>
    public static Date FromDayOfStory(int day)
    {
        (int year, int dayIndex) = Math.DivRem(day - 1, LastOfMonth * MonthsOfYear);
        return new Date(dayIndex % LastOfMonth + 1, (Month)(dayIndex / LastOfMonth), year + 1);
    }

    public Weekday GetWeekday() => (Weekday)((GetDayOfYear() - 1) % 7);
    public bool IsToday() => this == Now;

    /// <summary>Compares only month and day, not the year: 5 March is after 4 March of any year.</summary>
    public bool IsAfter(Date other) => GetDayOfYear() > other.GetDayOfYear();

    /// <summary>Compares only month and day, not the year. To compare the year, too, use <see cref="GetDayOfStory"/>.</summary>
    public bool IsAtOrBefore(Date other) => !IsAfter(other);

    public Date NextDay()
    {
        if (date != LastOfMonth) return this with { date = date + 1 };
        return new Date(1, month.NextMonth(), month == Month.Des ? year + 1 : year);
    }

    public override string ToString() => $"{date}/{month}/{year}";
}
