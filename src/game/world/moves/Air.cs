using core;
using time;

namespace environment;

/// <summary>Lets a place know how hard the wind blows and what its clocks show.</summary>
internal sealed class Air : Component
{
    protected override void OnEnable()
    {
        GameEvents.TimeChanged += Refresh;
        Refresh();
    }

    protected override void OnDisable()
    {
        GameEvents.TimeChanged -= Refresh;
        Stage.World.Storm = 0;
    }

    private void Refresh() => (Stage.World.Storm, Stage.World.ClockMinutes) = (SystemLocator.RainState.Strength, Time.Now.TotalMinutes());
}
