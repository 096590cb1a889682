using core;
using environment;
using time;

namespace flows;

/// <summary>
/// Ends the stay in a place when it is too late: at 2 a.m. the player character falls asleep and wakes up at home, and a place
/// that closes has to be left.
/// </summary>
internal static class ClosingTimeWatcher
{
    /// <summary>Checks the time every game minute, until the game ends.</summary>
    public static void Start() => GameEvents.TimeChanged += Watch;
    public static void Stop() => GameEvents.TimeChanged -= Watch;

    private static void Watch()
    {
        if (GLOBAL.App.IsInFlow) return; // the next minute is soon enough

        if (Night.IsTooLate(Time.Now)) GLOBAL.App.Play(Night.PassOut());
        else if (!GLOBAL.CurrentScene.IsOpenNow) GLOBAL.App.Play(PlaceChange.LeaveClosingPlace());
    }
}
