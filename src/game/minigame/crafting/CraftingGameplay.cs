namespace minigame;

/// <summary>
/// Rules of the crafting game: a sequence of tools is shown for some seconds, and the player repeats it. A single mistake spoils
/// the item.
/// </summary>
public sealed class CraftingGameplay(CraftingData.Setting setting, RandomSource random)
{
    private readonly int[] _sequence = new int[setting.countMain];
    private readonly List<int> _answer = new(setting.countMain);

    /// <summary>The sequence to remember, as indices of the tools.</summary>
    public IReadOnlyList<int> Sequence => _sequence;

    /// <summary>The player's answer so far, as indices of the tools.</summary>
    public IReadOnlyList<int> Answer => _answer;

    /// <summary>Number of sequences that the player has started to repeat.</summary>
    public int CurrentPlay { get; private set; }

    /// <summary>Whether no further sequence follows. False until the player starts to repeat the last one.</summary>
    public bool IsLastTurn => CurrentPlay == setting.totalPlay;

    /// <summary>Seconds until the sequence is hidden. 0 if there is no limit, and while the player answers.</summary>
    public float SecondsLeft { get; private set; }

    /// <summary>The same as a fraction of the whole time, from 0 to 1. 0 if there is no limit.</summary>
    public float RemainingFraction => setting.time > 0 ? SecondsLeft / setting.time : 0;

    /// <summary>Whether the player repeats the sequence now.</summary>
    public bool IsAnswering { get; private set; }

    /// <summary>Whether the answer matches the sequence.</summary>
    public bool IsCorrect => _answer.SequenceEqual(_sequence);

    /// <summary>Creates a new sequence to remember.</summary>
    public void StartTurn()
    {
        IsAnswering = false;
        SecondsLeft = setting.time;
        int toolCount = setting.countMain;
        for (int i = 0; i < _sequence.Length; i++) _sequence[i] = random.Range(0, toolCount);
        ResetInput();
    }

    /// <summary>Counts down the time for memorising. True when it has just run out.</summary>
    public bool Advance(float seconds)
    {
        if (IsAnswering || SecondsLeft <= 0) return false;

        SecondsLeft -= seconds;
        return SecondsLeft <= 0;
    }

    /// <summary>Hides the sequence, and accepts the answer.</summary>
    public void PlayGame()
    {
        CurrentPlay++;
        SecondsLeft = 0; // or the countdown would go on during the check
        IsAnswering = true;
        ResetInput();
    }

    /// <summary>Clears the answer.</summary>
    public void ResetInput() => _answer.Clear();

    /// <summary>Adds a tool to the answer. True if that completes it.</summary>
    public bool Input(int tool)
    {
        if (!IsAnswering) return false;

        _answer.Add(tool);
        IsAnswering = _answer.Count < _sequence.Length;
        return !IsAnswering;
    }
}
