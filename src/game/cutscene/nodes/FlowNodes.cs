using System.Collections;
using rules;

namespace cutscene;

/// <summary>Plays steps one after the other. If one fails, the next one follows.</summary>
public sealed record Sequence(IReadOnlyList<CutsceneNode> Steps) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> ChildNodes => Steps;

    public override IEnumerator Play(CutscenePlayback scene)
    {
        for (int i = 0; i < Steps.Count && scene.Next is null; i++)
        {
            scene.Line = Steps[i].Line;
            yield return new TryCoroutine(Steps[i].Play(scene));
            if (scene.IsBranchOver(Steps[i])) yield break;
        }
    }
}

/// <summary>
/// Plays steps in parallel. Ends when all are done, apart from each <see cref="LoopNode"/>, which is stopped then.
/// </summary>
public sealed record AsyncNode(IReadOnlyList<CutsceneNode> Branches) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> ChildNodes => Branches;

    public override IEnumerator Play(CutscenePlayback scene)
    {
        var branches = new Coroutine[Branches.Count];
        try
        {
            for (int i = 0; i < branches.Length; i++) branches[i] = scene.Run(Branches[i]);
            while (scene.Next is null && IsUnderWay(branches)) yield return null;
        }
        finally
        {
            foreach (Coroutine? branch in branches) branch?.Stop();
        }
    }

    private bool IsUnderWay(Coroutine[] branches)
    {
        for (int i = 0; i < branches.Length; i++)
        {
            if (!branches[i].IsDone && Branches[i] is not LoopNode) return true;
        }
        return false;
    }
}

/// <summary>Repeats steps, at most once per frame, until the surrounding <see cref="AsyncNode"/> stops it.</summary>
public sealed record LoopNode(Sequence Body) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> ChildNodes => [Body];

    public override IEnumerator Play(CutscenePlayback scene)
    {
        while (scene.Next is null)
        {
            yield return Body.Play(scene);
            yield return null;
        }
    }
}

/// <summary>Plays the first branch whose conditions hold, if any.</summary>
public sealed record BranchNode(IReadOnlyList<AllRule> Outputs) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> ChildNodes => Outputs;

    public override IEnumerator Play(CutscenePlayback scene)
    {
        if (Outputs.FirstOrDefault(static way => way.Evaluate()) is { } way) yield return way.Play(scene);
    }
}

/// <summary>A branch with its conditions. Without conditions it always plays.</summary>
public sealed record AllRule(IReadOnlyList<Rule> Rules, CutsceneNode Step) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> ChildNodes => [Step];

    public bool Evaluate() => Rules.AllHold();

    public override IEnumerator Play(CutscenePlayback scene)
    {
        yield return Step.Play(scene);
    }
}

public sealed record WaitNode(float Second = 3) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback scene)
    {
        if (Second > 0) yield return Wait.Seconds(Second);
    }
}

/// <summary>Goes on with another part of the script.</summary>
public sealed record GoOnWith(string Part) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => scene.Next = Part;
}
