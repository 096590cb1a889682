using core;
using cutscene;

namespace relation.tests;

/// <summary>
/// Runs only the decisions of a cutscene: answers and changes of relationships. Skips movement, speech and waiting.
/// </summary>
/// <param name="scene">A cutscene with a script.</param>
/// <param name="choosesHim">Whether to choose the bachelor who asks for a last try. No answer postpones the cutscene.</param>
/// <param name="turnsHimDown">Whether to decline the bachelor's confession.</param>
internal sealed class Reading(CutsceneGraph scene, bool choosesHim, bool turnsHimDown = false)
{
    private readonly Dictionary<string, Sequence> _parts = scene.Script!.Parts;
    private readonly CutscenePlayback _playback = new(scene, Scenes.PawnRegistry, Scenes.ScreenImage);
    private readonly HashSet<string> _read = [];

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    public void Read()
    {
        _playback.Next = CutsceneScript.Beginning;
        while (_playback.Next is { } part)
        {
            _playback.Next = null;
            _read.Add(part);
            Read(_parts[part]);
        }
    }

    private void Read(CutsceneNode step)
    {
        switch (step)
        {
            case DialogChoice choice:
                CutsceneAnswer[] answers = [.. choice.Answers.Where(static answer => answer.Entry.CanBeGiven())];
                Read((answers.FirstOrDefault(answer => turnsHimDown && IsNo(answer)) ?? answers.First(IsMeant)).Reply);
                break;
            case BranchNode { Outputs: var ways }:
                if (ways.FirstOrDefault(static way => way.Evaluate()) is { } way) Read(way.Step);
                break;
            case GoOnWith or ModifierNode or UpdateQuestRelation:
            case AfterWedding or RejectBachelor or ReviveFromRejected or DecideLastTry:
                Assert.False(step.Play(_playback).MoveNext());
                break;
            default:
                foreach (CutsceneNode inner in step.ChildNodes.TakeWhile(_ => _playback.Next is null)) Read(inner);
                break;
        }
    }

    private bool IsNo(CutsceneAnswer answer) => Ahead(answer.Reply, [.. _read]).OfType<RejectBachelor>().Any();

    /// <summary>Whether the answer can lead to the required decision, and doesn't lead back to a part that was already read.</summary>
    private bool IsMeant(CutsceneAnswer answer)
    {
        if (AllIn(answer.Reply).OfType<GoOnWith>().Any(way => _read.Contains(way.Part))) return false;

        CutsceneNode[] ahead = [.. Ahead(answer.Reply, [.. _read])];
        DecideLastTry[] decisions = [.. ahead.OfType<DecideLastTry>()];
        return !ahead.OfType<ComeAgain>().Any() && (decisions is [] || Array.Exists(decisions, last => last.IsChosen == choosesHim));
    }

    /// <summary>All steps that may follow, including those of other parts.</summary>
    private IEnumerable<CutsceneNode> Ahead(CutsceneNode from, HashSet<string> known) => AllIn(from).SelectMany(step =>
        step is GoOnWith { Part: var part } && known.Add(part) ? Ahead(_parts[part], known) : [step]);

    private static IEnumerable<CutsceneNode> AllIn(CutsceneNode step) => step.ChildNodes.SelectMany(AllIn).Prepend(step);
}
