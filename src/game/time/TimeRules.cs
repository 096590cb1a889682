using rules;

namespace time;

/// <summary>True in this part of the day.</summary>
public sealed record TimeRule(DayPhase dayTime) : Rule
{
    public override bool Evaluate() => dayTime.IsDayTime();
}

/// <summary>True on these weekdays between two times, including both minutes.</summary>
public sealed record MinMaxTimeRule(WeekdayFlags day, Time minTime, Time maxTime) : Rule
{
    /// <summary>Whether today is one of the weekdays, at any time.</summary>
    public bool IncludesToday => day.HasFlag(Date.Now.GetWeekday().ToFlag());

    public override bool Evaluate() => IncludesToday && Time.Now.IsAtOrAfter(minTime) && Time.Now.IsAtOrBefore(maxTime);
}

/// <summary>True on this date only or, with <paramref name="useAsMinimal"/>, from this day to the end of every year.</summary>
public sealed record DateRule(Date date, bool useAsMinimal) : Rule
{
    public override bool Evaluate() => useAsMinimal ? date.IsAtOrBefore(Date.Now) : date.IsToday();
}

/// <summary>True from this date on, also in later years.</summary>
public sealed record DayReachedRule(Date date) : Rule
{
    public override bool Evaluate() => date.GetDayOfStory() <= Date.Now.GetDayOfStory();
}
