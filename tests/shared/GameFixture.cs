using System.Text.Json;
using actor;
using chat;
using core;
using dialog;
using environment;
using flows;
using gameEvent;
using item;
using quest;
using rules;
using save;
using time;
using EventHandler = pawn.EventHandler;

namespace shared;

/// <summary>
/// A new game with the real content, shared by all tests of a class because starting takes long. It also parses expressions as
/// they stand in content files.
/// </summary>
public sealed class GameFixture : IDisposable
{
    private readonly TestStage _testStage = new();
    private ContentNames _names = null!;

    public GameFixture()
    {
        // The reader of a script is given the names of the whole content.
        Content.Script<Reader>("facts", "json", static _ => new Reader(), (_, script) => _names = script.Names);
        Booting.Start(_testStage.Stage);
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        _testStage.Play(seconds: 1); // notifications start after a moment
    }

    public Stage Stage => _testStage.Stage;
    public ContentStore Content => Stage.Content;

    /// <summary>Resets all systems to a new game, without entering it.</summary>
    public static void ResetSystems()
    {
        EVENT.ClearAll();
        GameEvents.Clear();
        GLOBAL.ResetForNewGame();
        SystemRegistry.Load();
    }

    /// <summary>Starts a new game in the mother's house, on the second day of the year.</summary>
    public void StartGame()
    {
        if (!GLOBAL.InMainMenu) _testStage.StartFlow(GLOBAL.App.ToMainMenu);
        _testStage.StartFlow(() => GLOBAL.App.PlayNewGame("Ayu"));
        _testStage.StepUntil(() => _testStage.IsInVillage && !GLOBAL.App.IsInFlow);
    }

    public SceneData Place(string name) => Content.Get<SceneData>("so_Scene - " + name);

    public void GoTo(string place) => _testStage.TravelTo(Place(place));

    /// <summary>Chooses the first answer to all messages until the quest is active.</summary>
    public void AcceptQuest(QuestData quest)
    {
        _testStage.StepUntil(() =>
        {
            if (SystemLocator.QuestSystem.ActiveQuests.Any(instance => instance.Data == quest)) return true;

            foreach (ChatConversation chat in SystemLocator.ChatSystem.Conversations.Values.ToArray()) chat.Answers?.Choices[0].OnPick!();
            return false;
        });
    }

    /// <summary>
    /// Drops a new item on a villager. Returns false if no quest takes it. It then counts as a gift, wanted or not.
    /// </summary>
    public bool GiveItem(string name, string itemName, ItemQuality quality = ItemQuality.Biasa)
    {
        _testStage.StepUntil(() => !Stage.Canvases.HasOpenScreen); // until the last dialogue has faded out
        WorldNpcActor villager = SystemLocator.ActorSystem.worldActors.Single(actor => actor.Data.name == name);
        villager.SetLocation(GLOBAL.Player.Position, FaceDirection.Left, GLOBAL.CurrentScene);
        villager.Spawn();
        bool isGift = false;
        GameEvents.ItemGiven += OnGift;
        var draggedItem = new DraggedItem(ItemDatabase.CreateItem(Content.Get<ItemData>(itemName), quality)!);
        villager.SceneObject!.Get<EventHandler>()!.OnTouch(new Touch(TouchKind.Drop, default) { Dragged = draggedItem });
        GameEvents.ItemGiven -= OnGift;
        SystemLocator.DialogSystem.Abort();
        GLOBAL.App.Resume();
        return !isGift;

        void OnGift(IActor receiver, IItem item) => isGift = true;
    }

    /// <summary>Saves the game and loads it again.</summary>
    public void SaveAndReload()
    {
        string saved = JsonSerializer.Serialize(SystemRegistry.Snapshot());
        _testStage.StartFlow(GLOBAL.App.ToMainMenu);
        var file = new UserFile { playerName = "Ayu", systemData = JsonSerializer.Deserialize<SerializeData>(saved) };
        _testStage.StartFlow(() => GLOBAL.App.PlayFromSaveFile(file));
        _testStage.StepUntil(static () => SystemLocator.GameClock.IsRunning && !GLOBAL.App.IsInFlow);
    }

    public void Play(float seconds) => _testStage.Play(seconds);

    /// <summary>Plays until the condition holds.</summary>
    public void PlayUntil(Func<bool> condition) => _testStage.StepUntil(condition);

    public bool Evaluate(string condition) => Parse<Rule>(condition).Evaluate();
    public T Parse<T>(string text) => _names.Get<T>(text);

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    private sealed class Reader;

    private sealed class DraggedItem(IItem item) : ISlotHolder, ITouchable
    {
        public IItem? Item => item;
        public InventorySlot? Slot => null;
        public bool OnTouch(in Touch touch) => false;
    }
}
