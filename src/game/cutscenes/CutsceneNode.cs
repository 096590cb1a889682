using System.Collections;
using asset;

namespace cutscene;

/// <summary>One step of a scene: somebody walks, somebody speaks, the screen goes black. All of them stand in <c>nodes/</c>.</summary>
public abstract record CutsceneNode
{
    /// <summary>Where it stands in the script.</summary>
    public int Line { get; init; }

    /// <summary>What has to be there before the scene begins: its full pictures and its voices.</summary>
    public virtual IEnumerable<IDownloadableAsset> Assets => [];

    /// <summary>The steps that it holds, if it does more than one thing.</summary>
    public virtual IEnumerable<CutsceneNode> Inner => [];

    /// <summary>
    /// Plays it to its end. It may be broken off wherever it waits: what it has begun and nobody else ends, such as a guide or a
    /// lock on a door, it ends itself in <c>finally</c>. Whoever is on stage and whatever is on the screen is cleared for it.
    /// </summary>
    public abstract IEnumerator Play(Performance scene);
}

/// <summary>What is done as soon as it is said.</summary>
public abstract record PromptNode : CutsceneNode
{
    public sealed override IEnumerator Play(Performance scene)
    {
        Do(scene);
        yield break;
    }

    protected abstract void Do(Performance scene);
}
