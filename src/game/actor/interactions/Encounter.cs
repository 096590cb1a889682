using System.Collections;
using core;
using dialog;
using item;
using pawn;
using player;
using relation;
using tovarine.util;

namespace actor;

/// <summary>Interaction between the player and a villager: a conversation, a menu of choices, or an item given to him.</summary>
internal sealed class Encounter : ITalkTarget
{
    // Index of the choice "talk" in the villager's menu.
    private const int TalkChoice = 0;

    private readonly WorldNpcActor _villager;
    private readonly TalkInteraction _interaction;
    private readonly List<DialogChoiceSet.Choice> _choices = [];

    public Encounter(WorldNpcActor villager)
    {
        _villager = villager;
        _interaction = new TalkInteraction(this);
    }

    /// <summary>
    /// Receivers for items given to this villager, such as quests. They are asked in this order. An item that none of them
    /// accepts is a present.
    /// </summary>
    public List<IItemReceiver> Receivers { get; } = [];

    public ActorObject? Body => _villager.Body;
    public ActorRenderData Look => _villager.Data.RenderData;

    public string? RefusalReason
    {
        get
        {
            if (_villager.IsWalking) return "on path";

            bool hasSomethingToSay = _choices.Count > 0 || _villager.Data.dialogData?.HasPlayable() == true;
            return hasSomethingToSay ? null : "cannot interact";
        }
    }

    public void Add(IEnumerable<DialogChoiceSet.Choice> choices) => _choices.AddRange(choices);

    /// <inheritdoc cref="TalkInteraction.Begin"/>
    public void Begin(ActorObject body)
    {
        _interaction.Begin(body);
        body.Events.OnDrop += HandleDrop;
    }

    /// <inheritdoc cref="TalkInteraction.UpdateBubble"/>
    public void UpdateBubble() => _interaction.UpdateBubble();

    public void Talk()
    {
        SystemLocator.ActorSystem.RaiseTalkStarted(_villager);
        AddRequestedItemChoices();
        if (_choices.Count == 0) PlayDialog();
        else RoutineRunner.Run(ShowMenu(), "Talk menu");
    }

    /// <summary>Handles an item that the player has dropped on the villager.</summary>
    public void HandleDrop(ITouchable dropped)
    {
        if (GLOBAL.IsPlayerBusy || dropped is not ISlotHolder { Item: { } item }) return;

        foreach (IItemReceiver receiver in Receivers.ToArray()) // a copy, as a satisfied receiver removes itself
        {
            if (receiver.TryAccept(item)) return;
        }
        if (item.ItemType == ItemType.Spesial) SystemLocator.RelationSystem.DeclineSpecialItem(_villager, item.Data);
        else GameEvents.RaiseItemGiven(_villager, item);
    }

    /// <summary>
    /// Adds a choice for each requested item in the bag. The item bar shows only some slots, and the player can't drag the others.
    /// </summary>
    private void AddRequestedItemChoices()
    {
        foreach (IItemReceiver receiver in Receivers)
        {
            if (receiver.RequestedItem is not { } itemData || !SystemLocator.InventorySystem.HasInBag(itemData)) continue;

            _choices.Add(new DialogChoiceSet.Choice(TalkTexts.Give.GetText(itemData.Name), receiver.TakeFromBag, default));
        }
    }

    /// <summary>Shows a menu: talk, or one of the other choices. Closing it without an answer releases the villager, too.</summary>
    private IEnumerator ShowMenu()
    {
        var menu = new DialogChoiceSet { Question = TalkTexts.LooksUp.GetText(_villager.Name), IsCancelable = true };
        menu.AddChoice(GLOBAL.LocalizeData.ngobrol);
        foreach ((string text, Action? onPick, ChoicePrice price, Action? onUnlock) in _choices)
        {
            menu.AddChoice(text, onPick, price, onUnlock);
        }
        _choices.Clear();
        WaitTask<int?> answer = SystemLocator.DialogSystem.Presenter.Ask(_villager.GetSpeakerInfo(), menu);
        yield return answer;
        if (answer.Result == TalkChoice) PlayDialog();
        else _interaction.Release();
    }

    private void PlayDialog()
    {
        if (_villager.Data.dialogData is not { } dialogData) End(wasSilent: true);
        else if (_villager.HasMet()) dialogData.Play(_villager.GetSpeakerInfo(), () => End(dialogData.muteOnTalk));
        else dialogData.PlayEventOrDefault(_villager.GetSpeakerInfo(), DialogMark.FIRST_TALK, () => End(dialogData.muteOnTalk));
    }

    private void End(bool wasSilent)
    {
        _choices.Clear();
        _interaction.Release();
        if (!wasSilent) SystemLocator.ActorSystem.RaiseTalkFinished(_villager);
    }
}
