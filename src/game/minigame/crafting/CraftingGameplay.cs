namespace minigame;

/// <summary>
/// Rules of the crafting game: a sequence of tools is shown for some seconds, and the player repeats it. A single mistake spoils
/// the item.
/// </summary>
public sealed class CraftingGameplay(CraftingData.Setting setting, RandomSource random)
{
    private const int Empty = -1;

    private readonly int[] _autoOrder = new int[setting.countMain];
    private readonly int[] _currentOrder = new int[setting.countMain];

    /// <summary>The sequence to remember, as indices of the tools.</summary>
    public IReadOnlyList<int> AutoOrder => _autoOrder;

    /// <summary>Number of tools in the answer.</summary>
    public int Answers => Array.IndexOf(_currentOrder, Empty) is var open and >= 0 ? open : _currentOrder.Length;

    /// <summary>Number of sequences that the player has started to repeat.</summary>
    public int CurrentPlay { get; private set; }
    public bool IsLast => CurrentPlay == setting.totalPlay;

    /// <summary>Seconds until the sequence is hidden. 0 if there is no limit, and while the player answers.</summary>
    public float CountdownLeft { get; private set; }
    public bool IsAnswering { get; private set; }

    /// <summary>Whether the answer matches the sequence.</summary>
    public bool IsRight => _currentOrder.AsSpan().SequenceEqual(_autoOrder);

    /// <summary>Creates a new sequence to remember.</summary>
    public void StartTurn()
    {
        IsAnswering = false;
        CountdownLeft = setting.time;
        for (int i = 0; i < _autoOrder.Length; i++) _autoOrder[i] = random.Range(0, setting.countMain);
        Array.Fill(_currentOrder, Empty);
    }

    /// <summary>Counts down the time for memorising. True when it has just run out.</summary>
    public bool Advance(float seconds)
    {
        if (IsAnswering || CountdownLeft <= 0) return false;

        CountdownLeft -= seconds;
        return CountdownLeft <= 0;
    }

    /// <summary>Hides the sequence, and accepts the answer.</summary>
    public void PlayGame()
    {
        CurrentPlay++;
        CountdownLeft = 0; // or it would run on during the check
        IsAnswering = true;
        ResetInput();
    }

    /// <summary>Clears the answer.</summary>
    public void ResetInput() => Array.Fill(_currentOrder, Empty);

    /// <summary>Adds a tool to the answer. True if that completes it.</summary>
    public bool Input(int tool)
    {
        if (!IsAnswering || Answers == _currentOrder.Length) return false;

        _currentOrder[Answers] = tool;
        IsAnswering = Answers < _currentOrder.Length;
        return !IsAnswering;
    }

    /// <summary>Tool in the answer at this position, or -1.</summary>
    public int AnswerAt(int place) => _currentOrder[place];
}
