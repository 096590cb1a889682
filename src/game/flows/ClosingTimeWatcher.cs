using core;
using environment;
using time;

namespace flows;

/// <summary>
/// Sends the player character home or out when it is too late: at 2 a.m. she falls asleep, and a place that closes has to be
/// left.
/// </summary>
internal static class ClosingTimeWatcher
{
    /// <summary>Called every game minute. During a flow it does nothing, as the next call is soon enough.</summary>
    public static void Watch()
    {
        if (GLOBAL.App.IsInFlow) return;

        if (Night.IsDeadOfNight(Time.Now)) GLOBAL.App.Play(Night.PassOut());
        else if (!GLOBAL.CurrentScene.IsOpenNow) GLOBAL.App.Play(PlaceChange.SeeOut());
    }
}
