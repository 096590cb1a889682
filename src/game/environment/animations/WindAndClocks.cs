using core;
using time;

namespace environment;

/// <summary>Updates the wind and the clocks in a place: the harder it rains, the stronger the wind.</summary>
internal sealed class WindAndClocks : Component
{
    protected override void OnEnable()
    {
        GameEvents.TimeChanged += Refresh;
        Refresh();
    }

    protected override void OnDisable()
    {
        GameEvents.TimeChanged -= Refresh;
        Stage.World.WindStrength = 0;
    }

    private void Refresh()
    {
        Stage.World.WindStrength = SystemLocator.RainState.Strength;
        Stage.World.ClockMinutes = Time.Now.TotalMinutes();
    }
}
