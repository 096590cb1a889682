using System.Collections;
using core;
using dialog;
using item;
using pawn;
using player;
using relation;
using tovarine.util;

namespace actor;

/// <summary>What happens between the player and a villager who is before her: they talk, or she hands him something.</summary>
internal sealed class Encounter : ITalker
{
    private readonly WorldNpcActor _villager;
    private readonly Approach _approach;
    private readonly List<DialogChoiceSet.Choice> _choices = [];

    public Encounter(WorldNpcActor villager)
    {
        _villager = villager;
        _approach = new Approach(this);
    }

    /// <summary>Whoever waits for something that she brings him. They are asked in this order, before it is a present.</summary>
    public List<IItemReceiver> Receivers { get; } = [];

    public ActorObject? Body => _villager.Body;
    public ActorRenderData Look => _villager.Data.RenderData;

    public string? Refusal =>
        _villager.IsWalking ? "on path"
        : _choices.Count > 0 || _villager.Data.dialogData?.HasPlayable() == true ? null
        : "cannot interact";

    public void Add(IEnumerable<DialogChoiceSet.Choice> choices) => _choices.AddRange(choices);

    /// <inheritdoc cref="Approach.Begin"/>
    public void Begin(ActorObject body)
    {
        _approach.Begin(body);
        body.Events.OnDrop += Take;
    }

    /// <inheritdoc cref="Approach.ShowMood"/>
    public void ShowMood() => _approach.ShowMood();

    public void Talk()
    {
        SystemLocator.ActorSystem.RaiseTalkStarted(_villager);
        OfferWhatHeWaitsFor();
        if (_choices.Count == 0) Chat();
        else RoutineRunner.Run(ChatOrElse(), "Talk menu");
    }

    /// <summary>She hands him something.</summary>
    public void Take(ITouchable dropped)
    {
        if (Approach.IsPlayerBusy || dropped is not ISlotHolder { Item: { } item }) return;

        foreach (IItemReceiver receiver in Receivers.ToArray()) // one that has got what it wants leaves
        {
            if (!receiver.Offer(item)) return;
        }
        if (item.ItemType == ItemType.Spesial) SystemLocator.RelationSystem.Decline(_villager, item.Data);
        else GameEvents.RaiseItemGiven(_villager, item);
    }

    /// <summary>It goes over with a word, however deep it lies in her bag.</summary>
    private void OfferWhatHeWaitsFor()
    {
        foreach (IItemReceiver receiver in Receivers)
        {
            if (receiver.Wanted is not { } thing || !SystemLocator.InventorySystem.HasInBag(thing)) continue;

            _choices.Add(new DialogChoiceSet.Choice(TalkTexts.Give.GetText(thing.Name), receiver.TakeAll, default));
        }
    }

    /// <summary>She chooses between a talk and whatever else there is between them. If she is taken away, he lives on.</summary>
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
        else _approach.LetGo();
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
        _approach.LetGo();
        if (!wasSilent) SystemLocator.ActorSystem.RaiseTalkFinished(_villager);
    }
}
