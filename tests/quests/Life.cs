using actor;
using chat;
using core;
using dialog;
using engine.tests;
using environment;
using flows;
using item;
using EventHandler = pawn.EventHandler;

namespace quest.tests;

/// <summary>A village in which she can be asked for things: she rides about, says yes, and hands over what she has.</summary>
public sealed class Life : IDisposable
{
    private readonly QuietStage _quiet = new();

    public Life()
    {
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
    }

    public ContentStore Content => _quiet.Stage.Content;

    /// <summary>Another one begins, at her mother's on the second day of the year.</summary>
    public void Begin()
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

    /// <summary>She reads what people have written, and always gives the first answer, until she is at this.</summary>
    public void SayYes(QuestData quest)
    {
        _quiet.StepUntil(() =>
        {
            if (SystemLocator.QuestSystem.ActiveQuests.Any(one => one.Data == quest)) return true;

            foreach (ChatConversation chat in SystemLocator.ChatSystem.Conversations.Values.ToArray()) chat.Answers?.Choices[0].OnPick!();
            return false;
        });
    }

    /// <summary>Hands him a new piece. False when he takes it for a present.</summary>
    public bool Give(string name, string thing, ItemQuality quality = ItemQuality.Biasa)
    {
        _quiet.StepUntil(() => !_quiet.Stage.Canvases.TakeFocus); // the last words are still fading
        WorldNpcActor villager = SystemLocator.ActorSystem.worldActors.Single(one => one.Data.name == name);
        villager.SetLocation(GLOBAL.Player.Position, FaceDirection.Left, GLOBAL.CurrentScene);
        villager.Spawn();
        bool isPresent = false;
        core.GameEvents.ItemGiven += OnPresent;
        var hand = new Hand(ItemDatabase.CreateItem(Content.Get<ItemData>(thing), quality)!);
        villager.SceneObject!.Get<EventHandler>()!.OnTouch(new Touch(TouchKind.Drop, default) { Carried = hand });
        core.GameEvents.ItemGiven -= OnPresent;
        SystemLocator.DialogSystem.BreakOff();
        GLOBAL.App.Resume();
        return !isPresent;

        void OnPresent(IActor receiver, IItem item) => isPresent = true;
    }

    public void Dispose() => _quiet.EndWell();

    private sealed class Hand(IItem item) : ISlotHolder, ITouchable
    {
        public IItem? Item => item;
        public InventorySlot? Slot => null;
        public bool OnTouch(in Touch touch) => false;
    }
}
