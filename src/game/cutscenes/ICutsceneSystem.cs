using System.Collections;

namespace cutscene;

/// <summary>What the rest of the game asks of whoever plays the scenes of her story.</summary>
public interface ICutsceneSystem
{
    /// <summary>She is in the middle of one.</summary>
    bool IsPlaying { get; }

    /// <summary>What she has seen just now, one after the other. It is forgotten as soon as the next one is chosen.</summary>
    IReadOnlyList<CutsceneGraph> PlayedThisRun { get; }

    /// <summary>
    /// She has arrived somewhere. Chooses the scene that has waited for this, and
    /// covers the screen; false when there is none.
    /// </summary>
    bool PrepareNext();

    /// <summary>Plays the scene that was chosen, to its end.</summary>
    IEnumerator PlayQueued();
}
