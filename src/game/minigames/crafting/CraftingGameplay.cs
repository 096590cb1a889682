namespace minigame;

/// <summary>
/// What she has to remember: an order of tools, which she sees for some seconds and then repeats. A single wrong one spoils
/// what she makes.
/// </summary>
public sealed class CraftingGameplay(CraftingData.Setting setting, Chance chance)
{
    private const int Empty = -1;

    private readonly int[] _autoOrder = new int[setting.countMain];
    private readonly int[] _currentOrder = new int[setting.countMain];

    /// <summary>The order to remember, by the numbers of the tools.</summary>
    public IReadOnlyList<int> AutoOrder => _autoOrder;

    /// <summary>How many answers she has given.</summary>
    public int Answers => Array.IndexOf(_currentOrder, Empty) is var open and >= 0 ? open : _currentOrder.Length;

    /// <summary>How many orders she has begun to repeat.</summary>
    public int CurrentPlay { get; private set; }
    public bool IsLast => CurrentPlay == setting.totalPlay;

    /// <summary>For how many seconds she still sees the order.</summary>
    public float CountdownLeft { get; private set; }
    public bool IsAnswering { get; private set; }

    /// <summary>Her answers are the order.</summary>
    public bool IsRight => _currentOrder.AsSpan().SequenceEqual(_autoOrder);

    /// <summary>Shows her another order.</summary>
    public void StartTurn()
    {
        IsAnswering = false;
        CountdownLeft = setting.time;
        for (int i = 0; i < _autoOrder.Length; i++) _autoOrder[i] = chance.Range(0, setting.countMain);
        Array.Fill(_currentOrder, Empty);
    }

    /// <summary>True when she has seen it long enough: then she has to answer.</summary>
    public bool Advance(float seconds)
    {
        if (IsAnswering || CountdownLeft <= 0) return false;

        CountdownLeft -= seconds;
        return CountdownLeft <= 0;
    }

    /// <summary>The order vanishes, and she begins to answer.</summary>
    public void PlayGame()
    {
        CurrentPlay++;
        CountdownLeft = 0; // or it would run on while her answers are checked
        IsAnswering = true;
        ResetInput();
    }

    /// <summary>She takes back her answers.</summary>
    public void ResetInput() => Array.Fill(_currentOrder, Empty);

    /// <summary>She says what comes next. True when that was the last one: now it is checked.</summary>
    public bool Input(int tool)
    {
        if (!IsAnswering || Answers == _currentOrder.Length) return false;

        _currentOrder[Answers] = tool;
        IsAnswering = Answers < _currentOrder.Length;
        return !IsAnswering;
    }

    /// <summary>What she has answered there.</summary>
    public int AnswerAt(int place) => _currentOrder[place];
}
