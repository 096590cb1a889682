using System.Text.Json;
using actor;
using chat;
using core;
using dialog;
using engine.tests;
using environment;
using flows;
using gameEvent;
using item;
using quest;
using save;
using time;
using EventHandler = pawn.EventHandler;

namespace rules.tests;

/// <summary>
/// A new game with the real content, shared by all tests of a class because starting takes long. It also parses expressions as
/// they stand in content files.
/// </summary>
public sealed class Village : IDisposable
{
    private readonly QuietStage _quiet = new();
    private ContentNames _names = null!;

    public Village()
    {
        // The reader of a script is given the names of the whole content.
        Content.Script<Reader>("facts", "json", static _ => new Reader(), (_, script) => _names = script.Names);
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        _quiet.Play(seconds: 1); // notifications start after a moment
    }

    public Stage Stage => _quiet.Stage;
    public ContentStore Content => Stage.Content;

    /// <summary>Resets all systems to a new game, without entering it.</summary>
    public static void Begin()
    {
        EVENT.ClearAll();
        GameEvents.Clear();
        GLOBAL.ResetForNewGame();
        SystemRegistry.Load();
    }

    /// <summary>Starts a new game in the mother's house, on the second day of the year.</summary>
    public void Enter()
    {
        if (!GLOBAL.InMainMenu) _quiet.StepUntil(GLOBAL.App.ToMainMenu);
        _quiet.StepUntil(() => GLOBAL.App.PlayNewGame("Ayu"));
        _quiet.StepUntil(() => _quiet.Has("phone") && !GLOBAL.App.IsInFlow);
    }

    public void GoTo(string place)
    {
        SceneData goal = Content.Get<SceneData>("so_Scene - " + place);
        _quiet.StepUntil(() => GLOBAL.App.FastTravel(goal));
        _quiet.StepUntil(() => GLOBAL.CurrentScene == goal && !GLOBAL.App.IsInFlow);
    }

    /// <summary>Chooses the first answer to all messages until the quest is active.</summary>
    public void SayYes(QuestData quest)
    {
        _quiet.StepUntil(() =>
        {
            if (SystemLocator.QuestSystem.ActiveQuests.Any(one => one.Data == quest)) return true;

            foreach (ChatConversation chat in SystemLocator.ChatSystem.Conversations.Values.ToArray()) chat.Answers?.Choices[0].OnPick!();
            return false;
        });
    }

    /// <summary>Gives a new item to a villager. False if the villager takes it as a present, not for a quest.</summary>
    public bool Give(string name, string thing, ItemQuality quality = ItemQuality.Biasa)
    {
        _quiet.StepUntil(() => !Stage.Canvases.TakeFocus); // until the last dialogue has faded out
        WorldNpcActor villager = SystemLocator.ActorSystem.worldActors.Single(one => one.Data.name == name);
        villager.SetLocation(GLOBAL.Player.Position, FaceDirection.Left, GLOBAL.CurrentScene);
        villager.Spawn();
        bool isPresent = false;
        GameEvents.ItemGiven += OnPresent;
        var hand = new Giver(ItemDatabase.CreateItem(Content.Get<ItemData>(thing), quality)!);
        villager.SceneObject!.Get<EventHandler>()!.OnTouch(new Touch(TouchKind.Drop, default) { Dragged = hand });
        GameEvents.ItemGiven -= OnPresent;
        SystemLocator.DialogSystem.Abort();
        GLOBAL.App.Resume();
        return !isPresent;

        void OnPresent(IActor receiver, IItem item) => isPresent = true;
    }

    /// <summary>Saves the game and loads it again.</summary>
    public void Continue()
    {
        string saved = JsonSerializer.Serialize(SystemRegistry.Snapshot());
        _quiet.StepUntil(GLOBAL.App.ToMainMenu);
        var file = new UserFile { playerName = "Ayu", systemData = JsonSerializer.Deserialize<SerializeData>(saved) };
        _quiet.StepUntil(() => GLOBAL.App.PlayFromSaveFile(file));
        _quiet.StepUntil(static () => SystemLocator.GameClock.IsRunning && !GLOBAL.App.IsInFlow);
    }

    public void Play(float seconds) => _quiet.Play(seconds);

    /// <summary>Plays until the condition holds.</summary>
    public void PlayUntil(Func<bool> done) => _quiet.StepUntil(done);

    public bool Holds(string condition) => Read<Rule>(condition).Evaluate();
    public T Read<T>(string words) => _names.Get<T>(words);

    public void Dispose() => _quiet.EndWell();

    private sealed class Reader;

    private sealed class Giver(IItem item) : ISlotHolder, ITouchable
    {
        public IItem? Item => item;
        public InventorySlot? Slot => null;
        public bool OnTouch(in Touch touch) => false;
    }
}
