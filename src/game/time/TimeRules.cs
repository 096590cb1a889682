using rules;

namespace time;

/// <summary>It is this part of the day.</summary>
public sealed record TimeRule(DayPhase dayTime) : Rule
{
    public override bool Evaluate() => dayTime.IsDayTime();
}

/// <summary>It is one of these days of the week, between two times. Both minutes still count.</summary>
public sealed record MinMaxTimeRule(WeekdayFlags day, Time minTime, Time maxTime) : Rule
{
    /// <summary>At some hour today it holds.</summary>
    public bool IsItsDay => day.HasFlag(Date.Now.GetWeekday().ToFlag());

    public override bool Evaluate() => IsItsDay && Time.Now.IsAtOrAfter(minTime) && Time.Now.IsAtOrBefore(maxTime);
}

/// <summary>It is this very day, or, as a minimum, this day or a later one of any year.</summary>
public sealed record DateRule(Date date, bool useAsMinimal) : Rule
{
    public override bool Evaluate() => useAsMinimal ? date.IsAtOrBefore(Date.Now) : date.IsToday();
}

/// <summary>Her story has come to this day. In later years it has, too.</summary>
public sealed record DayReachedRule(Date date) : Rule
{
    public override bool Evaluate() => date.GetDayOfStory() <= Date.Now.GetDayOfStory();
}
