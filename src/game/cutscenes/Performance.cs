using System.Collections;

namespace cutscene;

/// <summary>A scene while it plays: what its steps find on the stage.</summary>
public sealed class Performance(CutsceneGraph scene, CutscenePawnRegistry pawns, CutsceneScreenImage screen)
{
    public CutsceneGraph Scene => scene;

    /// <summary>Who plays in it.</summary>
    public CutscenePawnRegistry Pawns => pawns;

    /// <summary>What is seen in place of the village.</summary>
    public CutsceneScreenImage Screen => screen;

    /// <summary>
    /// The part that a step has led to, with "-> part". What would follow that step is not played: a <see cref="Sequence"/> ends
    /// as soon as this is set.
    /// </summary>
    public string? Next { get; set; }

    /// <summary>Plays a step within the one that yields this.</summary>
    public IEnumerator Play(CutsceneNode step) => step.Play(this);

    /// <summary>Plays a step beside the one that calls this, which has to stop it.</summary>
    public Routine Run(CutsceneNode step) => screen.Run(step.Play(this));
}
