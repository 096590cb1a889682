using time;

namespace playthroughs;

/// <summary>Hours at which a simulated player is active. Announced cutscenes are played even outside of them.</summary>
/// <param name="From">Start of the active hours. Before it, the player only waits.</param>
/// <param name="Until">Bedtime, or null to stay up until the player character is tired.</param>
public sealed record ActiveHours(Time From, Time? Until)
{
    public static readonly ActiveHours Default = new(Time._9AM, Time._7PM);
    public static readonly ActiveHours UntilTired = new(Time._9AM, Until: null);
    public static readonly ActiveHours NoonUntilOne = new(new Time(12, 0), new Time(1, 0));
    public static readonly ActiveHours ThreeHours = new(Time._9AM, new Time(12, 0));

    public bool IsBeforeBedtime => IsBefore(Time.Now, Until);

    /// <summary>Whether there are less than six active hours.</summary>
    public bool IsShort => Until is { } end && From.MinutesUntil(end) < 6 * 60;

    /// <summary>Whether there is time to visit villagers today. If the days are short, every second one is for work only.</summary>
    public bool HasTimeForVisits => !IsShort || Date.Now.GetDayOfStory() % 2 == 0;

    /// <summary>
    /// Whether a time comes before another one, in a day that begins at six in the morning. True if <c>end</c> is null.
    /// </summary>
    public static bool IsBefore(Time time, Time? end) =>
        end is not { } hour || Time._6AM.MinutesUntil(time) < Time._6AM.MinutesUntil(hour);
}
