using System.Collections;

namespace flows;

/// <summary>
/// Waits until the main menu or the game started by <see cref="QuickStart"/> is visible and complete, for a screenshot.
/// </summary>
public sealed class CaptureTimer : Component
{
    // Real time. Starting can take some seconds on a busy computer.
    private const float LongestWait = 120;

    // Time for everything that slides or fades in.
    private const float MomentSeconds = 2;

    private long _start;

    /// <summary>Whether the picture is complete.</summary>
    public bool HasCome { get; private set; }

    public bool IsTooLate => Stage.Platform.Clock.GetElapsedTime(_start).TotalSeconds > LongestWait;

    protected override void OnStart()
    {
        _start = Stage.Platform.Clock.GetTimestamp();
        Run(WaitForIt());
    }

    private IEnumerator WaitForIt()
    {
        yield return Wait.Until(() => Stage.Scenes.All(static scene => scene.Name != "BootScene")
            && Stage.Persistent.Roots.All(static thing => thing.Get<QuickStart>() is null));
        yield return Wait.Seconds(MomentSeconds);
        HasCome = true;
    }
}
