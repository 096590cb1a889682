using core;
using environment;
using time;

namespace flows;

/// <summary>Takes her away when it has become too late for her, or for the place where she is.</summary>
internal static class LateHours
{
    /// <summary>Comes once a minute. While something else is under way, it can wait.</summary>
    public static void Watch()
    {
        if (GLOBAL.App.IsInFlow) return;

        if (Night.IsDeadOfNight(Time.Now)) GLOBAL.App.Play(Night.PassOut());
        else if (!GLOBAL.CurrentScene.IsOpenNow) GLOBAL.App.Play(PlaceChange.SeeOut());
    }
}
