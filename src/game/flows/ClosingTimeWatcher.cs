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
    /// <summary>Called every game minute. During a flow it does nothing, as the next call is soon enough.</summary>
    public static void Watch()
    {
        if (GLOBAL.App.IsInFlow) return;

        if (Night.IsTooLate(Time.Now)) GLOBAL.App.Play(Night.PassOut());
        else if (!GLOBAL.CurrentScene.IsOpenNow) GLOBAL.App.Play(PlaceChange.LeaveClosingPlace());
    }
}
