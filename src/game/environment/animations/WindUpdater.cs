/*
 * Copies rain strength and the current time into the stage's world at each TimeChanged event while
 * enabled.
 */
using core;
using time;

namespace environment;

/// <summary>Updates the wind and the clocks in a place.</summary>
internal sealed class WindUpdater : Component
{
    protected override void OnEnable()
    {
        GameEvents.TimeChanged += Refresh;
        // Otherwise both values would stay stale until the next event.
        Refresh();
    }

    protected override void OnDisable()
    {
        GameEvents.TimeChanged -= Refresh;
        // Refresh no longer runs, so the last wind would persist; ClockMinutes keeps its value.
        Stage.World.WindStrength = 0;
    }

    private void Refresh()
    {
        Stage.World.WindStrength = SystemLocator.RainState.Strength;
        Stage.World.ClockMinutes = Time.Now.TotalMinutes();
    }
}
