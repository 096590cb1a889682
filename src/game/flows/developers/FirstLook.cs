using System.Collections;

namespace flows;

/// <summary>Waits until there is something to play, the menu or what <see cref="QuickStart"/> begins, and then for a moment.</summary>
public sealed class FirstLook : Component
{
    // A busy computer starts in some seconds.
    private const float LongestWait = 120;

    // By then all has come in that slides or fades.
    private const float MomentSeconds = 2;

    private long _start;

    /// <summary>There it is, and has been for a moment.</summary>
    public bool HasCome { get; private set; }

    public bool IsTooLate => Stage.Machine.Clock.GetElapsedTime(_start).TotalSeconds > LongestWait;

    protected override void OnStart()
    {
        _start = Stage.Machine.Clock.GetTimestamp();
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
