using System.Numerics;
using core;
using dialog;
using gameEvent;
using item;
using pawn;
using relation;
using userInterface;

namespace actor;

/// <summary>What happens between the player and a villager who is before her: she taps him and they talk, or she hands him something.</summary>
internal sealed class Encounter(WorldNpcActor villager)
{
    // As far as she notices people. It also reaches over a counter.
    private const float TalkDistance = 2.4f;

    // Then their heads don't touch.
    private const float SideBySide = 1.9f;
    private const float StopDistance = 0.2f;

    private readonly List<DialogChoiceSet.Choice> _choices = [];
    private bool _isPlayerNear;

    /// <summary>Whoever waits for something that she brings him. They are asked in this order, before it is a present.</summary>
    public List<IItemReceiver> Receivers { get; } = [];

    private static IPlayerActor Player => GLOBAL.Player;

    /// <summary>She has no hand free: she reads, answers, or is on her way to another place.</summary>
    private static bool IsPlayerBusy => GLOBAL.App.IsInFlow || !SystemLocator.InputService.Enabled || Stage.Current.Canvases.TakeFocus;

    private bool IsNear => Vector2.Distance(Player.Position, villager.Position) <= TalkDistance;
    private bool HasTimeToTalk => !villager.IsWalking && (_choices.Count > 0 || villager.Data.dialogData?.HasPlayable() == true);

    public void Add(IEnumerable<DialogChoiceSet.Choice> choices) => _choices.AddRange(choices);

    /// <summary>He has a body now. It forgets these by itself when he gives it back.</summary>
    public void Begin(ActorObject body)
    {
        _isPlayerNear = false;
        body.Events.OnClick += OnClick;
        body.Events.OnDrop += OnDrop;
        body.Events.OnCollisionEnterEvent += () => NoticePlayer(true);
        body.Events.OnICollisionExitEvent += () => NoticePlayer(false);
    }

    /// <summary>Shows over his head whether he would talk with her.</summary>
    public void ShowMood()
    {
        if (villager.Body is not { } body) return;

        if (_isPlayerNear && HasTimeToTalk) body.Emoticon.Show();
        else body.Emoticon.Clear();
    }

    private void NoticePlayer(bool isNear)
    {
        _isPlayerNear = isNear;
        if (isNear) DialogPanel.Expect(villager);
        ShowMood();
    }

    // Also to one who is on his way: he may stand when she is there, and no tap is in vain.
    private void OnClick()
    {
        if (IsPlayerBusy) return;

        if (IsNear) Talk();
        else Player.WalkTo(PointBeside(), onArrive: Talk, onInterrupted: null, playAction: false, StopDistance);
    }

    /// <summary>At his side, on hers if there is room: they shall not hide each other.</summary>
    private Vector2 PointBeside()
    {
        float side = Player.Position.X < villager.Position.X ? -SideBySide : SideBySide;
        PathGrid? paths = SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene);
        Vector2 near = villager.Position + new Vector2(side, 0), far = villager.Position - new Vector2(side, 0);
        return paths?.IsWalkable(near) == false && paths.IsWalkable(far) ? far : near;
    }

    // He may have gone while she was on her way to him.
    private void Talk()
    {
        if (IsPlayerBusy || !IsNear || villager.Body is not { } body) return;

        if (!HasTimeToTalk)
        {
            GameLog.Log($"{villager.Name} {(villager.IsWalking ? "on path" : "cannot interact")}. ignore");
            return;
        }

        GLOBAL.SoundLibrary.button.PlaySound();
        FaceDirection before = villager.FaceDirection;
        Player.Locomotion?.Stop();
        Player.FaceDirection = GameExtensions.IsRightward(Player.Position, villager.Position);
        villager.FaceDirection = GameExtensions.IsRightward(villager.Position, Player.Position);
        body.Emoticon.Clear();
        body.Locomotion.Freeze();
        SystemLocator.ActorSystem.RaiseTalkStarted(villager);

        if (_choices.Count == 0) Chat(before);
        else SystemLocator.DialogSystem.Presenter.ShowChoices(villager.GetSpeakerInfo(), WhatToDo(before));
    }

    private DialogChoiceSet WhatToDo(FaceDirection before)
    {
        var menu = new DialogChoiceSet();
        menu.AddChoice(GLOBAL.LocalizeData.ngobrol, () => Chat(before));
        foreach (DialogChoiceSet.Choice choice in _choices)
        {
            menu.AddChoice(choice.Text, () => Do(choice, before), choice.Prize);
        }
        return menu;
    }

    private void Do(DialogChoiceSet.Choice choice, FaceDirection before)
    {
        _choices.Clear();
        choice.OnPick?.Invoke();
        LetGo(before);
    }

    private void Chat(FaceDirection before)
    {
        if (villager.Data.dialogData is not { } talks) End(before, wasSilent: true);
        else if (villager.HasMet()) talks.Play(villager.GetSpeakerInfo(), () => End(before, talks.muteOnTalk));
        else talks.PlayEventOrDefault(villager.GetSpeakerInfo(), DialogMark.FIRST_TALK, () => End(before, talks.muteOnTalk));
    }

    private void End(FaceDirection before, bool wasSilent)
    {
        _choices.Clear();
        LetGo(before);
        if (!wasSilent) SystemLocator.ActorSystem.RaiseTalkFinished(villager);
    }

    /// <summary>He goes on with what he was doing.</summary>
    private void LetGo(FaceDirection before)
    {
        if (villager.Body is not { } body) return;

        body.Locomotion.Unfreeze();
        villager.FaceDirection = before;
        ShowMood();
    }

    private void OnDrop(ITouchable dropped)
    {
        if (IsPlayerBusy || dropped is not ISlotHolder { Item: { } item }) return;

        foreach (IItemReceiver receiver in Receivers.ToArray()) // one that has got what it wants leaves
        {
            if (!receiver.Offer(item)) return;
        }
        if (item.ItemType != ItemType.Spesial) GameEvents.RaiseItemGiven(villager, item);
    }
}
