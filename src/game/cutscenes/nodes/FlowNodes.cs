using System.Collections;
using rules;

namespace cutscene;

/// <summary>One step after the other. Whatever is wrong with one of them, the story goes on.</summary>
public sealed record Sequence(IReadOnlyList<CutsceneNode> Steps) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> Inner => Steps;

    public override IEnumerator Play(Performance scene)
    {
        for (int i = 0; i < Steps.Count && scene.Next is null; i++)
        {
            scene.Line = Steps[i].Line;
            yield return new Attempt(Steps[i].Play(scene));
            if (scene.IsBranchOver(Steps[i])) yield break;
        }
    }
}

/// <summary>Several steps side by side. It is over when all are, and then a <see cref="LoopNode"/> among them ends, too.</summary>
public sealed record AsyncNode(IReadOnlyList<CutsceneNode> Branches) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> Inner => Branches;

    public override IEnumerator Play(Performance scene)
    {
        var branches = new Routine[Branches.Count];
        try
        {
            for (int i = 0; i < branches.Length; i++) branches[i] = scene.Run(Branches[i]);
            while (scene.Next is null && IsUnderWay(branches)) yield return null;
        }
        finally
        {
            foreach (Routine? branch in branches) branch?.Stop();
        }
    }

    private bool IsUnderWay(Routine[] branches)
    {
        for (int i = 0; i < branches.Length; i++)
        {
            if (!branches[i].IsDone && Branches[i] is not LoopNode) return true;
        }
        return false;
    }
}

/// <summary>Again and again, at most once a frame, until what stands beside it is over: see <see cref="AsyncNode"/>.</summary>
public sealed record LoopNode(Sequence Body) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> Inner => [Body];

    public override IEnumerator Play(Performance scene)
    {
        while (scene.Next is null)
        {
            yield return Body.Play(scene);
            yield return null;
        }
    }
}

/// <summary>The first of these whose conditions hold, or none.</summary>
public sealed record BranchNode(IReadOnlyList<AllRule> Outputs) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> Inner => Outputs;

    public override IEnumerator Play(Performance scene)
    {
        if (Outputs.FirstOrDefault(static way => way.Evaluate()) is { } way) yield return way.Play(scene);
    }
}

/// <summary>What happens when all of this holds. Without conditions it always does.</summary>
public sealed record AllRule(IReadOnlyList<Rule> Rules, CutsceneNode Step) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> Inner => [Step];

    public bool Evaluate() => Rules.AllHold();

    public override IEnumerator Play(Performance scene)
    {
        yield return Step.Play(scene);
    }
}

public sealed record WaitNode(float Second = 3) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        if (Second > 0) yield return Wait.Seconds(Second);
    }
}

/// <summary>The scene goes on with another part.</summary>
public sealed record GoOnWith(string Part) : PromptNode
{
    protected override void Do(Performance scene) => scene.Next = Part;
}
