using environment;
using quest;

namespace cutscene;

/// <summary>
/// Checks a cutscene file by following all its paths. Reports endless loops, parts that never play, and spots that the place
/// doesn't have.
/// </summary>
internal sealed class CutsceneValidator(CutsceneScript scene, ContentScript script)
{
    private readonly HashSet<(string Part, SceneData? Place)> _reached = [];

    public void Ways()
    {
        foreach (SceneData? place in scene.Places.DefaultIfEmpty()) Follow(CutsceneScript.Beginning, place);
        foreach ((string part, Sequence steps) in scene.Parts)
        {
            if (!_reached.Any(reached => reached.Part == part)) AddFault(steps, $"is never played: nothing leads to it with \"-> {part}\"");
            else if (!CanEnd(part, [])) AddFault(steps, "leads back to itself on all paths, so the cutscene never ends");
        }
    }

    /// <summary>Reports tags about a demand in cutscenes that have none.</summary>
    public void Tags()
    {
        CutsceneGraph? graph = script.Names.Find<CutsceneGraph>(scene.Name);
        bool knowsWish = script.Names.All<AntagonistQuest>().Any(demand => demand.cutsceneFail == graph)
            || scene.Parts.Values.Any(AsksForWish);
        string[] unknown = knowsWish ? ["[questreward]"] : ["[itemquest]", "[questreward]"];
        foreach ((int i, string line) in script.Lines.Index())
        {
            if (Array.Find(unknown, tag => line.Contains(tag, StringComparison.OrdinalIgnoreCase)) is not { } found) continue;
            script.AddFault(i + 1, $"contains {found}, but this cutscene is about no demand");
        }
    }

    private static bool AsksForWish(CutsceneNode step) => step is PlayDialogAntagonist || step.ChildNodes.Any(AsksForWish);

    private void Follow(string part, SceneData? place)
    {
        if (scene.Parts.TryGetValue(part, out Sequence? steps) && _reached.Add((part, place))) Follow(steps, place);
    }

    /// <summary>
    /// Follows a step, and returns the place where the cutscene is afterwards, or null if that depends on the player.
    /// </summary>
    private SceneData? Follow(CutsceneNode step, SceneData? place)
    {
        if (place is not null && step is IStaged staged && staged.Validate(new Setting(place, scene)) is { } fault) AddFault(step, fault);
        switch (step)
        {
            case MoveScene move: return move.Target;
            case WaitEnterScene walk: return walk.Target;
            case GoOnWith way: Lead(way, place); return place;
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
            if (i + 1 < steps.Count && LeadsAway(steps[i]))
            {
                AddFault(steps[i + 1], $"is never played, since line {steps[i].Line} leads to another part");
            }
        }
        return place;
    }

    private void Lead(GoOnWith way, SceneData? place)
    {
        if (scene.Parts.ContainsKey(way.Part)) Follow(way.Part, place);
        else AddFault(way, $"there is no part \"== {way.Part}\" to go on with");
    }

    private bool CanEnd(string part, HashSet<string> asked) =>
        !scene.Parts.TryGetValue(part, out Sequence? steps)
        || asked.Add(part) && (!LeadsAway(steps) || WaysFrom(steps).Any(way => CanEnd(way, asked)));

    private static IEnumerable<string> WaysFrom(CutsceneNode step) =>
        step is GoOnWith way ? [way.Part] : step.ChildNodes.SelectMany(WaysFrom);

    /// <summary>Whether the lines after this step are never played.</summary>
    private static bool LeadsAway(CutsceneNode step) => step switch
    {
        GoOnWith or PlayDialogAntagonist => true,
        Sequence or AsyncNode => step.ChildNodes.Any(LeadsAway),
        BranchNode branch => branch.Outputs[^1].Rules.Count == 0 && branch.Outputs.All(LeadsAway),
        DialogChoice { Answers: var answers, Silence: var silence } =>
            answers.All(static answer => LeadsAway(answer.Reply)) && (silence is null || LeadsAway(silence)),
        AllRule way => LeadsAway(way.Step),
        _ => false,
    };

    private void AddFault(CutsceneNode step, string fault) => script.AddFault(step.Line, fault);
}
