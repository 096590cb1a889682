namespace dialog;

/// <summary>A question and the answers that she may give, in their order.</summary>
public sealed class DialogChoiceSet
{
    private readonly List<Choice> _choices = [];

    public string Question { get; init; } = "";

    /// <summary>How many seconds she has for it. With 0 she may take as long as she likes.</summary>
    public float TimeLimit { get; init; }

    /// <summary>She may turn away without a word: she has perhaps come here by mistake.</summary>
    public bool CanBeLeft { get; init; }

    /// <summary>She looks at something else for the sake of an answer. Her time stands still meanwhile.</summary>
    public bool IsOnHold { get; set; }

    /// <summary>Runs when she has said nothing in time.</summary>
    public Action? OnTimeOut { get; init; }

    public IReadOnlyList<Choice> Choices => _choices;

    /// <summary>Which of them she has given. None when she has said nothing, or has yet to.</summary>
    internal int? Answer { get; set; }

    /// <param name="text">What she says.</param>
    /// <param name="onPick">Runs when she has said it.</param>
    /// <param name="price">What it asks of her.</param>
    /// <param name="onUnlock">Runs instead when tickets or an advertisement got her past the price.</param>
    public void AddChoice(string text, Action? onPick = null, ChoicePrice price = default, Action? onUnlock = null) =>
        _choices.Add(new Choice(text, onPick, price, onUnlock ?? onPick));

    public readonly record struct Choice(string Text, Action? OnPick, ChoicePrice Price, Action? OnUnlock = null);
}

/// <summary>
/// What an answer asks of her: coins in her purse and levels of her own. With tickets or an advertisement she gets past
/// all of it.
/// </summary>
public readonly record struct ChoicePrice(
    bool ads = false, int kupon = 0, int coin = 0, int beauty = 0, int fitness = 0, int communication = 0, int intelligence = 0);
