using System.Collections;
using core;
using tovarine.util;

namespace userInterface;

/// <summary>Activates objects after a delay. Not used by the game.</summary>
public sealed class DelayActive(params SceneObject[] target) : Component
{
    /// <summary>The delay in seconds.</summary>
    public float time { get; init; } = 1;

    public void Activated() => Array.ForEach(target, static sceneObject => sceneObject.IsActive = true);

    // Runs independently of this component, whose object may be destroyed by then.
    protected override void OnStart() => RoutineRunner.Run(Activate(), nameof(DelayActive));

    private IEnumerator Activate()
    {
        yield return Wait.Seconds(DebugSwitches.SkipDelays ? 0 : time);
        Activated();
    }
}
