using core;
using cutscene;

namespace relation.tests;

/// <summary>
/// Runs only the decisions of a cutscene: answers and changes of relationships. Skips movement, speech and waiting.
/// </summary>
/// <param name="cutscene">A cutscene with a script.</param>
/// <param name="acceptsLastTry">Whether to choose the bachelor who asks for a last try. No answer postpones the cutscene.</param>
/// <param name="declinesConfession">Whether to decline the bachelor's confession.</param>
internal sealed class CutsceneDecisionRunner(CutsceneGraph cutscene, bool acceptsLastTry, bool declinesConfession = false)
{
    private readonly Dictionary<string, Sequence> _parts = cutscene.Script!.Parts;
    private readonly CutscenePlayback _playback = new(cutscene, Cutscenes.PawnRegistry, Cutscenes.ScreenImage);
    private readonly HashSet<string> _visitedParts = [];

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    public void Run()
    {
        _playback.NextPart = CutsceneScript.FirstPart;
        while (_playback.NextPart is { } part)
        {
            _playback.NextPart = null;
            _visitedParts.Add(part);
            Run(_parts[part]);
        }
    }

    private void Run(CutsceneNode step)
    {
        switch (step)
        {
            case DialogChoice choice:
                CutsceneAnswer[] answers = [.. choice.Answers.Where(static answer => answer.Entry.IsAvailable())];
                Run((answers.FirstOrDefault(answer => declinesConfession && IsRefusal(answer)) ?? answers.First(LeadsToDecision)).Reply);
                break;
            case BranchNode { Outputs: var branches }:
                if (branches.FirstOrDefault(static branch => branch.Evaluate()) is { } branch) Run(branch.Step);
                break;
            case GoToPart or ModifierNode or UpdateQuestRelation:
            case AfterWedding or RejectBachelor or ReviveFromRejected or DecideLastTry:
                Assert.False(step.Play(_playback).MoveNext());
                break;
            default:
                foreach (CutsceneNode inner in step.ChildNodes.TakeWhile(_ => _playback.NextPart is null)) Run(inner);
                break;
        }
    }

    private bool IsRefusal(CutsceneAnswer answer) => FollowingSteps(answer.Reply, [.. _visitedParts]).OfType<RejectBachelor>().Any();

    /// <summary>Whether the answer can lead to the required decision, and doesn't lead back to a part that was already read.</summary>
    private bool LeadsToDecision(CutsceneAnswer answer)
    {
        if (AllSteps(answer.Reply).OfType<GoToPart>().Any(link => _visitedParts.Contains(link.Part))) return false;

        CutsceneNode[] followingSteps = [.. FollowingSteps(answer.Reply, [.. _visitedParts])];
        DecideLastTry[] decisions = [.. followingSteps.OfType<DecideLastTry>()];
        return !followingSteps.OfType<PostponeCutscene>().Any()
            && (decisions is [] || Array.Exists(decisions, decision => decision.IsChosen == acceptsLastTry));
    }

    /// <summary>All steps that may follow, including those of other parts.</summary>
    private IEnumerable<CutsceneNode> FollowingSteps(CutsceneNode start, HashSet<string> visitedParts) => AllSteps(start).SelectMany(step =>
        step is GoToPart { Part: var part } && visitedParts.Add(part) ? FollowingSteps(_parts[part], visitedParts) : [step]);

    private static IEnumerable<CutsceneNode> AllSteps(CutsceneNode step) => step.ChildNodes.SelectMany(AllSteps).Prepend(step);
}
