using actor;
using core;
using economy;
using localization;
using rules;

namespace dialog;

/// <summary>Somebody asks, and she answers. What follows her silence stands in <see cref="DialogNode.Outputs"/>.</summary>
public sealed class ChoiceNode : DialogNode
{
    public Wording Question { get; init; } = new("", "");

    /// <summary>She asks herself.</summary>
    public bool IsPlayer { get; init; }

    /// <summary>Who asks, when it is not the villager whose talk this is.</summary>
    public ActorData? Person { get; init; }
    public Expression Expression { get; init; }
    public List<ChoiceEntry> Choices { get; } = [];

    /// <summary>How many seconds she has for her answer; 0 lets her think as long as she likes.</summary>
    public float Seconds { get; init; }

    protected override void Execute()
    {
        DialogNode? silence = DialogNodePicker.Pick(Outputs); // now: what changes while she thinks does not count
        var choices = new DialogChoiceSet { Question = Question, TimeLimit = Seconds, OnTimeOut = () => Graph.GoOn(silence) };
        foreach (ChoiceEntry entry in Choices)
        {
            entry.OfferIn(choices, () => Graph.GoOn(entry.Outputs));
        }
        if (choices.Question == "") Offer(choices);
        else Graph.System.ShowText(choices.Question, GetSpeaker(), () => Offer(choices), Graph.SubstitutionTextProcessor);
    }

    private void Offer(DialogChoiceSet choices)
    {
        switch (choices.Choices)
        {
            case []: Graph.End(); break;
            case [var only]: only.OnPick?.Invoke(); break; // whoever has no choice is not asked
            default: Graph.System.ShowChoices(GetSpeaker(), choices); break;
        }
    }

    private SpeakerInfo GetSpeaker() =>
        IsPlayer ? SpeakerInfo.OfPlayer(Expression) : Person?.GetDataSpeakerInfo(Expression) ?? Graph.Speaker(Expression);
}

/// <summary>One answer, and what follows it.</summary>
public sealed class ChoiceEntry
{
    public required Wording Texts { get; init; }

    /// <summary>All must hold, or she does not even think of it.</summary>
    public List<Rule> Rules { get; } = [];

    /// <summary>What it asks of her. She sees the answer, and what she lacks for it.</summary>
    public ChoicePrice Price { get; init; }
    public List<DialogNode> Outputs { get; } = [];

    public bool CanBeGiven() => Texts != "" && Rules.AllHold();

    /// <summary>Lets her give it, if she can now, and pay what it asks.</summary>
    public void OfferIn(DialogChoiceSet choices, Action onGiven)
    {
        if (CanBeGiven()) choices.AddChoice(Texts, Give, Price, onUnlock: onGiven);

        void Give()
        {
            Pay();
            onGiven();
        }
    }

    /// <summary>What she offers to pay she pays, if she has it.</summary>
    private void Pay()
    {
        if (Price.coin > 0 && Price.coin <= GLOBAL.Player.GetCurrency(Currency.Money))
        {
            SystemLocator.EconomySystem.AddCurrency(Currency.Money, -Price.coin);
        }
    }
}
