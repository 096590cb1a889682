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

    public string? Refusal =>
        _villager.IsWalking ? "on path"
        : _choices.Count > 0 || _villager.Data.dialogData?.HasPlayable() == true ? null
        : "cannot interact";

    public void Add(IEnumerable<DialogChoiceSet.Choice> choices) => _choices.AddRange(choices);

    /// <inheritdoc cref="TalkInteraction.Begin"/>
    public void Begin(ActorObject body)
    {
        _interaction.Begin(body);
        body.Events.OnDrop += Take;
    }

    /// <inheritdoc cref="TalkInteraction.ShowMood"/>
    public void ShowMood() => _interaction.ShowMood();

    public void Talk()
    {
        SystemLocator.ActorSystem.RaiseTalkStarted(_villager);
        OfferWhatHeWaitsFor();
        if (_choices.Count == 0) Chat();
        else RoutineRunner.Run(ChatOrElse(), "Talk menu");
    }

    /// <summary>Handles an item that the player has dropped on the villager.</summary>
    public void Take(ITouchable dropped)
    {
        if (TalkInteraction.IsPlayerBusy || dropped is not ISlotHolder { Item: { } item }) return;

        foreach (IItemReceiver receiver in Receivers.ToArray()) // a copy, as a satisfied receiver removes itself
        {
            if (!receiver.Offer(item)) return;
        }
        if (item.ItemType == ItemType.Spesial) SystemLocator.RelationSystem.Decline(_villager, item.Data);
        else GameEvents.RaiseItemGiven(_villager, item);
    }

    /// <summary>Adds a choice for each wanted item in the bag, including slots that the item bar doesn't show.</summary>
    private void OfferWhatHeWaitsFor()
    {
        foreach (IItemReceiver receiver in Receivers)
        {
            if (receiver.Wanted is not { } thing || !SystemLocator.InventorySystem.HasInBag(thing)) continue;

            _choices.Add(new DialogChoiceSet.Choice(TalkTexts.Give.GetText(thing.Name), receiver.TakeAll, default));
        }
    }

    /// <summary>
    /// Shows a menu: talk, or one of the other choices. The villager is released in any case, even if the menu is closed without
    /// an answer.
    /// </summary>
    private IEnumerator ChatOrElse()
    {
        var menu = new DialogChoiceSet { Question = TalkTexts.LooksUp.GetText(_villager.Name), CanBeLeft = true };
        menu.AddChoice(GLOBAL.LocalizeData.ngobrol);
        foreach ((string text, Action? onPick, ChoicePrice price, Action? onUnlock) in _choices)
        {
            menu.AddChoice(text, onPick, price, onUnlock);
        }
        _choices.Clear();
        WaitTask<int?> answer = SystemLocator.DialogSystem.Presenter.Ask(_villager.GetSpeakerInfo(), menu);
        yield return answer;
        if (answer.Result == 0) Chat();
        else _interaction.Release();
    }

    private void Chat()
    {
        if (_villager.Data.dialogData is not { } talks) End(wasSilent: true);
        else if (_villager.HasMet()) talks.Play(_villager.GetSpeakerInfo(), () => End(talks.muteOnTalk));
        else talks.PlayEventOrDefault(_villager.GetSpeakerInfo(), DialogMark.FIRST_TALK, () => End(talks.muteOnTalk));
    }

    private void End(bool wasSilent)
    {
        _choices.Clear();
        _interaction.Release();
        if (!wasSilent) SystemLocator.ActorSystem.RaiseTalkFinished(_villager);
    }
}
