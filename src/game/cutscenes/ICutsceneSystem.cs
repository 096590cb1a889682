using System.Collections;
using core;

namespace cutscene;

/// <summary>What the rest of the game asks of whoever plays the scenes of her story.</summary>
public interface ICutsceneSystem : IScenePlayer
{
    /// <summary>The scene that she has seen just now, if any. It is forgotten as soon as the next one is looked for.</summary>
    IReadOnlyList<CutsceneGraph> PlayedThisRun { get; }

    /// <summary>
    /// She has arrived somewhere. Chooses the scene that has waited for this, and
    /// covers the screen; false when there is none.
    /// </summary>
    bool PrepareNext();

    /// <summary>Plays the scene that was chosen, to its end.</summary>
    IEnumerator PlayQueued();
}
