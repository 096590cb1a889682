using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using core;
using cutscene;
using dialog;
using time;

namespace quest.tests;

/// <summary>
/// Base class for tests of quests. Each test begins a new game, in the mother's house on the second day of the year, and can check
/// which quests have started and ended since.
/// </summary>
public abstract class QuestTest : IClassFixture<GameFixture>, IDisposable
{
    // Days of January in the first year, which begins on a Monday.
    protected const int FirstMonday = 1, FirstSunday = 7, SecondMonday = 8, SecondSunday = 14;

    protected QuestTest(GameFixture game)
    {
        Game = game;
        game.StartGame();
        Quests.QuestStarted += OnStarted;
        Quests.QuestCompleted += OnCompleted;
        Quests.QuestFailed += OnFailed;
    }

    protected static QuestSystem Quests => SystemLocator.QuestSystem;

    protected GameFixture Game { get; }
    protected ContentStore Content => Game.Content;

    /// <summary>What has happened so far: "NAME started", "NAME done" or "NAME failed".</summary>
    protected List<string> Events { get; } = [];

    public void Dispose()
    {
        Quests.QuestStarted -= OnStarted;
        Quests.QuestCompleted -= OnCompleted;
        Quests.QuestFailed -= OnFailed;
        SystemLocator.DialogSystem.Abort();
        GC.SuppressFinalize(this);
    }

    protected IQuestInstance Start(string name) => Start(Content.Get<QuestData>(name));

    /// <summary>Starts a quest, and accepts it for the player if it asks for an answer.</summary>
    protected IQuestInstance Start(QuestData quest)
    {
        quest.Start();
        Game.AcceptQuest(quest);
        return Quests.ActiveQuests.Single(instance => instance.Data == quest);
    }

    protected IActor Find(string name) => SystemLocator.ActorSystem.FindActor(Content.Get<ActorData>(name))!;
    protected void SetComplete(string cutscene) =>
        SystemLocator.CutsceneSystem.SetComplete(Content.Get<CutsceneGraph>(cutscene), Date.Now);

    /// <summary>Sets the clock to an hour of the same day.</summary>
    protected static void SetTime(string hour) => SystemLocator.GameClock.Set(Time.Parse(hour), Date.Now);

    /// <summary>Sets the clock to an hour of this day of January.</summary>
    protected static void SetTime(string hour, int day) => SystemLocator.GameClock.Set(Time.Parse(hour), new Date(day, Month.Jan, 1));

    /// <summary>Saves the quests and loads them again, which is faster than doing so with the whole game.</summary>
    protected static void ReloadQuests() => LoadQuests(JsonSerializer.SerializeToNode(Quests.Save())!);

    protected static void LoadQuests(JsonNode saved)
    {
        Quests.NewGame();
        Quests.Load(saved);
        GameEvents.RaiseGameplayStarted();
    }

    private void OnStarted(IQuestInstance quest) => Events.Add($"{quest.Data} started");
    private void OnCompleted(IQuestInstance quest) => Events.Add($"{quest.Data} done");
    private void OnFailed(IQuestInstance quest) => Events.Add($"{quest.Data} failed");
}
