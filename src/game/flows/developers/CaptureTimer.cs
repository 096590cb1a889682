using System.Collections;

namespace flows;

/// <summary>
/// Waits until the main menu or the game started by <see cref="QuickStart"/> is visible and complete, for a screenshot.
/// </summary>
public sealed class CaptureTimer : Component
{
    // Real time. Starting can take some seconds on a busy computer.
    private const float TimeoutSeconds = 120;

    // Time for everything that slides or fades in.
    private const float TransitionSeconds = 2;

    private long _start;

    /// <summary>Whether the picture is complete.</summary>
    public bool IsReady { get; private set; }

    public bool IsTimedOut => Stage.Platform.Clock.GetElapsedTime(_start).TotalSeconds > TimeoutSeconds;

    protected override void OnStart()
    {
        _start = Stage.Platform.Clock.GetTimestamp();
        Run(WaitUntilReady());
    }

    private IEnumerator WaitUntilReady()
    {
        yield return Wait.Until(() => Stage.Scenes.All(static scene => scene.Name != Booting.SceneName)
            && Stage.Persistent.Roots.All(static sceneObject => sceneObject.Get<QuickStart>() is null));
        yield return Wait.Seconds(TransitionSeconds);
        IsReady = true;
    }
}
