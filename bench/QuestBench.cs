using System.Text.Json.Nodes;
using BenchmarkDotNet.Attributes;
using core;
using phone;
using quest;
using relation;
using userInterface;

namespace bench;

/// <summary>
/// Measures a morning with all quests active and high relation points for all villagers: at most 1 ms longer than without, also on
/// a Monday, when all requested items change. An idle frame of the quest panel must allocate nothing.
/// </summary>
[MemoryDiagnoser]
public class QuestBench : GameBench
{
    private const int ManyDays = 1_000_000;

    [Params(false, true)]
    public bool HasAllQuests { get; set; }

    [GlobalSetup]
    public void Begin()
    {
        Boot();
        SystemRegistry.Load();
        if (HasAllQuests) SystemLocator.QuestSystem.Load(CreateQuestSave());
        foreach (ActorRelation relation in SystemLocator.RelationSystem.Records.Values) relation.AddRelation(HasAllQuests ? 1500 : 0);
        GameEvents.RaiseGameplayStarted();
        UISystem.Panels.Push<QuestPanel>();
        Play(seconds: 1);
    }

    [Benchmark]
    public void Morning() => GameEvents.RaiseDayStarted();

    [Benchmark]
    public void MondayMorning()
    {
        GameEvents.RaiseWeekStarted();
        GameEvents.RaiseDayStarted();
    }

    [Benchmark]
    public void IdleFrameOfQuestPanel() => StepOnce();

    private JsonObject CreateQuestSave() => new()
    {
        ["progress"] = new JsonArray([.. Stage.Content.All<QuestData>().Select(static quest => new JsonObject
        {
            ["id"] = quest.id,
            ["data"] = $$"""{"dayLeft":{{ManyDays}}}""",
        })]),
    };
}
