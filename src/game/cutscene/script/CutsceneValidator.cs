using environment;
using quest;

namespace cutscene;

/// <summary>
/// Checks a cutscene file by following all its paths. Reports endless loops, parts that never play, and spots that the place
/// doesn't have.
/// </summary>
internal sealed class CutsceneValidator(CutsceneScript cutscene, ContentScript script)
{
    // Parts that can play, each with the place where the cutscene is then, or null if that depends on the player.
    private readonly HashSet<(string Part, SceneData? Place)> _reached = [];

    public void CheckPaths()
    {
        foreach (SceneData? place in cutscene.Places.DefaultIfEmpty()) Follow(CutsceneScript.FirstPart, place);
        foreach ((string part, Sequence steps) in cutscene.Parts)
        {
            if (!_reached.Any(reached => reached.Part == part)) AddFault(steps, $"is never played: nothing leads to it with \"-> {part}\"");
            else if (!CanEnd(part, [])) AddFault(steps, "leads back to itself on all paths, so the cutscene never ends");
        }
    }

    /// <summary>Reports tags about a demand in cutscenes that have none.</summary>
    public void CheckTags()
    {
        CutsceneGraph? graph = script.Names.Find<CutsceneGraph>(cutscene.Name);
        bool hasDemand = script.Names.All<AntagonistQuest>().Any(demand => demand.cutsceneFail == graph)
            || cutscene.Parts.Values.Any(ContainsDemand);
        // Cutscenes never know the reward.
        string[] unusableTags = hasDemand ? ["[questreward]"] : ["[itemquest]", "[questreward]"];
        foreach ((int i, string line) in script.Lines.Index())
        {
            if (Array.Find(unusableTags, tag => line.Contains(tag, StringComparison.OrdinalIgnoreCase)) is not { } found) continue;
            script.AddFault(i + 1, $"contains {found}, but this cutscene is about no demand");
        }
    }

    private static bool ContainsDemand(CutsceneNode step) => step is PlayDialogAntagonist || step.ChildNodes.Any(ContainsDemand);

    private void Follow(string part, SceneData? place)
    {
        if (cutscene.Parts.TryGetValue(part, out Sequence? steps) && _reached.Add((part, place))) Follow(steps, place);
    }

    /// <summary>
    /// Follows a step, and returns the place where the cutscene is afterwards, or null if that depends on the player.
    /// </summary>
    private SceneData? Follow(CutsceneNode step, SceneData? place)
    {
        if (place is not null && step is IPlaceDependent dependent)
        {
            if (dependent.Validate(new CutscenePlace(place, cutscene)) is { } fault) AddFault(step, fault);
        }
        switch (step)
        {
            case MoveScene move: return move.Target;
            case WaitEnterScene walk: return walk.Target;
            case GoToPart link: FollowLink(link, place); return place;
            case Sequence { Steps: var steps }: return FollowInOrder(steps, place);
            case AsyncNode together when together.Branches.All(static branch => branch is LoopNode):
                AddFault(step, "never ends: it contains only endless loops");
                return place;
        }
        SceneData?[] ends = [.. step.ChildNodes.Select(inner => Follow(inner, place)).Distinct()];
        return ends switch
        {
            [] => place,
            [var end] => end,
            _ => null,
        };
    }

    private SceneData? FollowInOrder(IReadOnlyList<CutsceneNode> steps, SceneData? place)
    {
        for (int i = 0; i < steps.Count; i++)
        {
            if (steps[i] is LoopNode) AddFault(steps[i], "never ends. Write it under \"~ together\" or under another line, which ends it");
            place = Follow(steps[i], place);
            if (i + 1 < steps.Count && LeavesPart(steps[i]))
            {
                AddFault(steps[i + 1], $"is never played, since line {steps[i].Line} leads to another part");
            }
        }
        return place;
    }

    private void FollowLink(GoToPart link, SceneData? place)
    {
        if (cutscene.Parts.ContainsKey(link.Part)) Follow(link.Part, place);
        else AddFault(link, $"there is no part \"== {link.Part}\" to go on with");
    }

    /// <summary>Whether the cutscene can end in this part, or in one that it leads to. A missing part is reported elsewhere.</summary>
    private bool CanEnd(string part, HashSet<string> visited)
    {
        if (!cutscene.Parts.TryGetValue(part, out Sequence? steps)) return true;
        if (!visited.Add(part)) return false;
        return !LeavesPart(steps) || GetLinkedParts(steps).Any(linkedPart => CanEnd(linkedPart, visited));
    }

    private static IEnumerable<string> GetLinkedParts(CutsceneNode step) =>
        step is GoToPart link ? [link.Part] : step.ChildNodes.SelectMany(GetLinkedParts);

    /// <summary>Whether the lines after this step are never played.</summary>
    private static bool LeavesPart(CutsceneNode step) => step switch
    {
        GoToPart or PlayDialogAntagonist => true,
        Sequence or AsyncNode => step.ChildNodes.Any(LeavesPart),
        BranchNode branch => branch.Outputs[^1].Rules.Count == 0 && branch.Outputs.All(LeavesPart),
        DialogChoice { Answers: var answers, TimeoutSteps: var timeoutSteps } =>
            answers.All(static answer => LeavesPart(answer.Reply)) && (timeoutSteps is null || LeavesPart(timeoutSteps)),
        AllRule option => LeavesPart(option.Step),
        _ => false,
    };

    private void AddFault(CutsceneNode step, string fault) => script.AddFault(step.Line, fault);
}
