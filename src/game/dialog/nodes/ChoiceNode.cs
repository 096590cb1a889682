using actor;
using core;
using economy;
using localization;
using rules;

namespace dialog;

/// <summary>
/// A question to the player. The nodes that follow if the player doesn't answer in time are in <see cref="DialogNode.Outputs"/>.
/// </summary>
public sealed class ChoiceNode : DialogNode
{
    public BilingualText Question { get; init; } = new("", "");

    /// <summary>Whether the player character asks the question, instead of a villager.</summary>
    public bool IsPlayer { get; init; }

    /// <summary>The villager who asks, or null if it is the one whose dialogue this is.</summary>
    public ActorData? Person { get; init; }
    public Expression Expression { get; init; }
    public List<ChoiceEntry> Choices { get; } = [];

    /// <summary>Time limit in seconds, or 0 for none.</summary>
    public float Seconds { get; init; }

    protected override void Execute()
    {
        DialogNode? timeoutNode = DialogNodePicker.Pick(Outputs); // ignores changes while the player thinks
        var choices = new DialogChoiceSet { Question = Question, TimeLimit = Seconds, OnTimeOut = () => Graph.Continue(timeoutNode) };
        foreach (ChoiceEntry entry in Choices) entry.AddTo(choices, () => Graph.Continue(entry.Outputs));
        if (choices.Question == "") Offer(choices);
        else Graph.System.ShowText(choices.Question, GetSpeaker(), () => Offer(choices), Graph.SubstitutionTextProcessor);
    }

    /// <summary>
    /// Shows the answers. A single one is given at once, even if it is locked, because the player lacks what it costs or requires.
    /// </summary>
    private void Offer(DialogChoiceSet choices)
    {
        switch (choices.Choices)
        {
            case []: Graph.End(); break;
            case [var only]: only.OnPick?.Invoke(); break;
            default: Graph.System.ShowChoices(GetSpeaker(), choices); break;
        }
    }

    private SpeakerInfo GetSpeaker() =>
        IsPlayer ? SpeakerInfo.OfPlayer(Expression) : Person?.GetDataSpeakerInfo(Expression) ?? Graph.GetSpeaker(Expression);
}

/// <summary>An answer, and the nodes that follow it.</summary>
public sealed class ChoiceEntry
{
    public required BilingualText Texts { get; init; }

    /// <summary>Conditions that must all hold, or the answer isn't offered.</summary>
    public List<Rule> Rules { get; } = [];

    /// <summary>What the answer costs and requires. If the player lacks any of it, the answer is shown as locked.</summary>
    public ChoicePrice Price { get; init; }
    public List<DialogNode> Outputs { get; } = [];

    public bool IsAvailable() => Texts != "" && Rules.AllHold();

    /// <summary>
    /// Adds the answer to a question if its conditions hold. The player pays its coins when giving it, but not after unlocking it by
    /// tickets or an advertisement.
    /// </summary>
    public void AddTo(DialogChoiceSet choices, Action onPick)
    {
        if (IsAvailable()) choices.AddChoice(Texts, PayAndPick, Price, onUnlock: onPick);

        void PayAndPick()
        {
            Pay();
            onPick();
        }
    }

    /// <summary>Takes the coins, if the player has enough.</summary>
    private void Pay()
    {
        if (Price.coin > 0 && Price.coin <= GLOBAL.Player.GetCurrency(Currency.Money))
        {
            SystemLocator.EconomySystem.AddCurrency(Currency.Money, -Price.coin);
        }
    }
}
