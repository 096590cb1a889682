using System.Collections;
using core;
using tovarine.util;

namespace userInterface;

/// <summary>Lets things appear some time after it has started itself.</summary>
public sealed class DelayActive(params SceneObject[] target) : Component
{
    public float time { get; init; } = 1;

    public void Activated() => Array.ForEach(target, static thing => thing.IsActive = true);

    // Its own object may be gone by then.
    protected override void OnStart() => RoutineRunner.Run(Activate(), nameof(DelayActive));

    private IEnumerator Activate()
    {
        yield return Wait.Seconds(DebugSwitches.SkipDelays ? 0 : time);
        Activated();
    }
}
