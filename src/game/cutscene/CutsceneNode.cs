using System.Collections;
using asset;

namespace cutscene;

/// <summary>One step of a cutscene, such as a walk, a line of dialogue or a fade to black. All steps are in <c>nodes/</c>.</summary>
public abstract record CutsceneNode
{
    /// <summary>Line number in the script.</summary>
    public int Line { get; init; }

    /// <summary>Assets to load before the cutscene begins: full-screen pictures and voice recordings.</summary>
    public virtual IEnumerable<IDownloadableAsset> Assets => [];

    /// <summary>Steps that are nested in this one.</summary>
    public virtual IEnumerable<CutsceneNode> ChildNodes => [];

    /// <summary>
    /// Plays the step to its end. The coroutine may be stopped at any yield, so it cleans up in <c>finally</c> what would outlive
    /// it, such as a direction guide or a lock on a door. Actors, props and the screen are reset by the
    /// <see cref="CutsceneSystem"/>.
    /// </summary>
    public abstract IEnumerator Play(CutscenePlayback playback);
}

/// <summary>Base class of steps that take no time.</summary>
public abstract record InstantNode : CutsceneNode
{
    public sealed override IEnumerator Play(CutscenePlayback playback)
    {
        Execute(playback);
        yield break;
    }

    protected abstract void Execute(CutscenePlayback playback);
}
