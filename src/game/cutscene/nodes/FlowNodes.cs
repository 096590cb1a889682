using System.Collections;
using rules;

namespace cutscene;

/// <summary>Plays steps one after the other. If one fails, the next one follows.</summary>
public sealed record Sequence(IReadOnlyList<CutsceneNode> Steps) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> ChildNodes => Steps;

    public override IEnumerator Play(CutscenePlayback playback)
    {
        for (int i = 0; i < Steps.Count && !playback.IsPartOver; i++)
        {
            playback.Line = Steps[i].Line;
            yield return new TryCoroutine(Steps[i].Play(playback));
            if (playback.IsBranchOver(Steps[i])) yield break;
        }
    }
}

/// <summary>
/// Plays steps in parallel. Ends when all are done, apart from each <see cref="LoopNode"/>, which is stopped then.
/// </summary>
public sealed record AsyncNode(IReadOnlyList<CutsceneNode> Branches) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> ChildNodes => Branches;

    public override IEnumerator Play(CutscenePlayback playback)
    {
        var coroutines = new Coroutine[Branches.Count];
        try
        {
            for (int i = 0; i < coroutines.Length; i++) coroutines[i] = playback.Run(Branches[i]);
            while (!playback.IsPartOver && IsRunning(coroutines)) yield return null;
        }
        finally
        {
            foreach (Coroutine? coroutine in coroutines) coroutine?.Stop();
        }
    }

    private bool IsRunning(Coroutine[] coroutines)
    {
        for (int i = 0; i < coroutines.Length; i++)
        {
            if (!coroutines[i].IsDone && Branches[i] is not LoopNode) return true;
        }
        return false;
    }
}

/// <summary>Repeats steps, at most once per frame, until the surrounding <see cref="AsyncNode"/> stops it.</summary>
public sealed record LoopNode(Sequence Body) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> ChildNodes => [Body];

    public override IEnumerator Play(CutscenePlayback playback)
    {
        while (!playback.IsPartOver)
        {
            yield return Body.Play(playback);
            yield return null;
        }
    }
}

/// <summary>Plays the first branch whose conditions hold, if any.</summary>
public sealed record BranchNode(IReadOnlyList<AllRule> Outputs) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> ChildNodes => Outputs;

    public override IEnumerator Play(CutscenePlayback playback)
    {
        if (Outputs.FirstOrDefault(static branch => branch.Evaluate()) is { } branch) yield return branch.Play(playback);
    }
}

/// <summary>A branch with its conditions. Without conditions it always plays.</summary>
public sealed record AllRule(IReadOnlyList<Rule> Rules, CutsceneNode Step) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> ChildNodes => [Step];

    public bool Evaluate() => Rules.AllHold();

    public override IEnumerator Play(CutscenePlayback playback)
    {
        yield return Step.Play(playback);
    }
}

/// <summary>Waits for some seconds of game time before the next step.</summary>
public sealed record WaitNode(float Second = 3) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback)
    {
        if (Second > 0) yield return Wait.Seconds(Second);
    }
}

/// <summary>
/// Goes on with another part of the script: <see cref="CutscenePlayback.Play"/> starts it when the running steps have ended.
/// </summary>
public sealed record GoToPart(string Part) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => playback.NextPart = Part;
}
