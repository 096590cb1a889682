using time;

namespace lives;

/// <summary>When she is about in the village. What she has been told of she does not miss for that.</summary>
/// <param name="From">Until then she looks at the clouds.</param>
/// <param name="Until">Then she goes to bed. Without it she does so as soon as she is tired.</param>
public sealed record Habit(Time From, Time? Until)
{
    public static readonly Habit Usual = new(Time._9AM, Time._7PM);
    public static readonly Habit UntilTired = new(Time._9AM, Until: null);
    public static readonly Habit NoonUntilOne = new(new Time(12, 0), new Time(1, 0));
    public static readonly Habit ThreeHours = new(Time._9AM, new Time(12, 0));

    public bool IsUp => IsBefore(Time.Now, Until);

    /// <summary>Her day ends long before she is tired.</summary>
    public bool IsShort => Until is { } end && From.MinutesUntil(end) < 6 * 60;

    /// <summary>Whoever has only a few hours works on one day, and sees people on the next.</summary>
    public bool HasTimeForOthers => !IsShort || Date.Now.GetDayOfStory() % 2 == 0;

    /// <summary>Also past midnight: her day begins at six. Null never comes.</summary>
    public static bool IsBefore(Time time, Time? end) =>
        end is not { } hour || Time._6AM.MinutesUntil(time) < Time._6AM.MinutesUntil(hour);
}
