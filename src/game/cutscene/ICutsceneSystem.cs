using System.Collections;
using core;

namespace cutscene;

/// <summary>What the game's flows need to play cutscenes.</summary>
public interface ICutsceneSystem : ICutscenePlayer
{
    /// <summary>The cutscene that <see cref="PlayQueued"/> has played last, if any. Cleared by <see cref="PrepareNext"/>.</summary>
    IReadOnlyList<CutsceneGraph> PlayedThisRun { get; }

    /// <summary>
    /// Call when the player has arrived at a place. Picks the next cutscene and covers the screen, or returns false if none is
    /// due.
    /// </summary>
    bool PrepareNext();

    /// <summary>Plays the cutscene that <see cref="PrepareNext"/> has picked.</summary>
    IEnumerator PlayQueued();
}
