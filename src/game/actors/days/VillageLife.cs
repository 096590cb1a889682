using core;
using time;

namespace actor;

/// <summary>Lets everybody walk on while the clock of the village runs. While she reads or makes up her mind, all stand still.</summary>
internal sealed class VillageLife(Action<bool> liveOn) : Component
{
    protected override void OnFixedUpdate() => liveOn(!SystemLocator.GameClock.IsRunning || Stage.Canvases.TakeFocus);
}
