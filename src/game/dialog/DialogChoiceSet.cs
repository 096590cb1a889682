namespace dialog;

/// <summary>A question to the player with its answers, in their order.</summary>
public sealed class DialogChoiceSet
{
    private readonly List<Choice> _choices = [];

    /// <summary>The question, or empty if the last text already asks it.</summary>
    public string Question { get; init; } = "";

    /// <summary>Time limit in seconds, or 0 for none.</summary>
    public float TimeLimit { get; init; }

    /// <summary>Whether the player may leave without an answer, for example after starting the dialogue by mistake.</summary>
    public bool IsCancelable { get; init; }

    /// <summary>Whether the time limit is stopped, because the player watches an advertisement to unlock an answer.</summary>
    public bool IsOnHold { get; set; }

    /// <summary>Called when the time limit has run out, but not if the question was hidden or replaced before.</summary>
    public Action? OnTimeOut { get; init; }

    public IReadOnlyList<Choice> Choices => _choices;

    /// <summary>Index of the answer that the player has given, or null.</summary>
    internal int? Answer { get; set; }

    /// <param name="text">Text of the answer.</param>
    /// <param name="onPick">Called when the player has given the answer.</param>
    /// <param name="price">What the answer costs and requires.</param>
    /// <param name="onUnlock">
    /// Called instead of <paramref name="onPick"/> if the player has unlocked the answer by tickets or an advertisement. Null to call
    /// <paramref name="onPick"/> then, too.
    /// </param>
    public void AddChoice(string text, Action? onPick = null, ChoicePrice price = default, Action? onUnlock = null) =>
        _choices.Add(new Choice(text, onPick, price, onUnlock ?? onPick));

    public readonly record struct Choice(string Text, Action? OnPick, ChoicePrice Price, Action? OnUnlock = null);
}

/// <summary>
/// What an answer costs and requires: coins and stat levels. Tickets or an advertisement unlock the answer without them.
/// </summary>
/// <param name="ads">Whether an advertisement unlocks the answer.</param>
/// <param name="kupon">Number of tickets that unlock the answer, or 0 if they can't.</param>
/// <param name="coin">Price in coins.</param>
/// <param name="beauty">Required level of beauty, or 0.</param>
/// <param name="fitness">Required level of fitness, or 0.</param>
/// <param name="communication">Required level of communication, or 0.</param>
/// <param name="intelligence">Required level of intelligence, or 0.</param>
public readonly record struct ChoicePrice(
    bool ads = false, int kupon = 0, int coin = 0, int beauty = 0, int fitness = 0, int communication = 0, int intelligence = 0);
