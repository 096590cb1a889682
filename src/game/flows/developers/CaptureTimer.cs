using System.Collections;

namespace flows;

/// <summary>Waits for the moment of a screenshot: when the main menu, or the game of a quick start, is visible and complete.</summary>
/// <param name="quickStart">Begins the game. Null for a picture of the main menu.</param>
public sealed class CaptureTimer(QuickStart? quickStart) : Component
{
    // Real time. Starting can take some seconds on a busy computer.
    private const float TimeoutSeconds = 120;

    // Time for everything that slides or fades in.
    private const float TransitionSeconds = 2;

    private long _start;

    /// <summary>Whether the picture is complete.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Whether there will be no such picture: the quick start has failed, or it all takes too long.</summary>
    public bool HasGivenUp =>
        quickStart is { IsDestroyed: true, HasBegun: false }
        || Stage.Platform.Clock.GetElapsedTime(_start).TotalSeconds > TimeoutSeconds;

    protected override void OnStart()
    {
        _start = Stage.Platform.Clock.GetTimestamp();
        Run(WaitUntilReady());
    }

    private IEnumerator WaitUntilReady()
    {
        yield return Wait.Until(() => Stage.Scenes.All(static scene => scene.Name != Booting.SceneName)
            && quickStart is null or { HasBegun: true });
        yield return Wait.Seconds(TransitionSeconds);
        IsReady = true;
    }
}
