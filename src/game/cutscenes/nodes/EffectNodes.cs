using System.Collections;
using dialog;
using rules;

namespace cutscene;

/// <summary>Something changes, as after a quest.</summary>
public sealed record ModifierNode(Modifier Modifier) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        Modifier.Apply();
        yield break;
    }
}

/// <summary>What can also happen in a talk: she gets something and looks at it, a quest begins, a shop opens.</summary>
public sealed record TalkStep(DialogNode Step) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        bool isDone = false;
        Step.Do(() => isDone = true);
        if (!isDone) yield return Wait.Until(() => isDone);
    }
}
