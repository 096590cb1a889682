using System.Collections;

namespace cutscene;

/// <summary>One step after the other.</summary>
public sealed record Sequence(IReadOnlyList<CutsceneNode> Steps) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> Inner => Steps;

    public override IEnumerator Play(Performance scene)
    {
        for (int i = 0; i < Steps.Count && scene.Next is null; i++) yield return Steps[i].Play(scene);
    }
}

public sealed record WaitNode(float Second = 3) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        yield return Wait.Seconds(Second);
    }
}
