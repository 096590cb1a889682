namespace minigame;

/// <summary>
/// The main thing when she cooks: a pan, and the board over it. What goes in slides along the board, one thing after the
/// other. She drops it when it is over one of the zones; there are new ones for each. A single miss spoils the dish, unless
/// the pan is lenient.
/// </summary>
public sealed class Main
{
    /// <summary>The ends of the board. Everything slides from right to left.</summary>
    public const float Start = 568, End = -568;

    // Who taps twice must not spoil the next thing, too.
    private const float SecondsBetween = 0.3f;

    private readonly CookingData.Setting _setting;
    private readonly Chance _chance;
    private readonly int _count;
    private readonly List<int> _itemNeed;
    private float _secondsLeft;

    /// <param name="setting">How hard it is.</param>
    /// <param name="count">How many things go in.</param>
    /// <param name="chance">Which comes next, and where it has to go in.</param>
    public Main(CookingData.Setting setting, int count, Chance chance)
    {
        _setting = setting;
        _chance = chance;
        _count = count;
        _itemNeed = [.. Enumerable.Range(0, count)];
        PlaceTargets();
    }

    /// <summary>She has dropped something, or it has reached the end.</summary>
    public event Action<Grade>? Judged;

    public bool IsPlaying { get; private set; }

    /// <summary>What she misses next comes round again, once.</summary>
    public bool IsLenient { get; set; }

    /// <summary>Everything is in the pan.</summary>
    public bool IsDone => _itemNeed.Count == 0;

    /// <summary>How much of it is.</summary>
    public float Share => 1 - _itemNeed.Count / (float)_count;

    /// <summary>Which thing comes, or has come last.</summary>
    public int CurrentIndex { get; private set; }

    /// <summary>It can be seen, and dropped.</summary>
    public bool IsSliding => IsPlaying && _secondsLeft <= 0;

    /// <summary>Where its middle is.</summary>
    public float X { get; private set; }

    /// <summary>How far it gets in a second.</summary>
    public float Speed => IsSliding ? _setting.defaultSpeed : 0;

    /// <summary>In the middle it is perfect.</summary>
    public MainTarget FirstTarget { get; private set; }
    public MainTarget SecondTargetLeft { get; private set; }
    public MainTarget SecondTargetRight { get; private set; }

    public void Play()
    {
        IsPlaying = true;
        CurrentIndex = _chance.Pick(_itemNeed);
        SlideIn();
    }

    /// <summary>The other pan has spoilt the dish.</summary>
    public void Stop() => IsPlaying = false;

    public void Advance(float seconds)
    {
        if (!IsPlaying) return;

        if (_secondsLeft > 0) _secondsLeft -= seconds;
        else X -= _setting.defaultSpeed * seconds;
        if (X < End) Drop();
    }

    /// <summary>She drops what slides there. While nothing does, nothing happens.</summary>
    public void Drop()
    {
        if (!IsSliding) return;

        Grade grade = Judge();
        if (grade is Grade.Great or Grade.Perfect) _itemNeed.Remove(CurrentIndex);
        IsPlaying = grade != Grade.Fail && !IsDone;
        Judged?.Invoke(grade);
        if (!IsPlaying) return;

        PlaceTargets();
        if (grade == Grade.Again) IsLenient = false;
        else CurrentIndex = _chance.Pick(_itemNeed);
        SlideIn();
    }

    private Grade Judge()
    {
        var ingredient = new MainTarget(X, _setting.defaultSize);
        if (ingredient.Overlaps(FirstTarget)) return Grade.Perfect;
        if (ingredient.Overlaps(SecondTargetLeft) || ingredient.Overlaps(SecondTargetRight)) return Grade.Great;
        return IsLenient ? Grade.Again : Grade.Fail;
    }

    private void SlideIn()
    {
        X = Start;
        _secondsLeft = SecondsBetween;
    }

    private void PlaceTargets()
    {
        SecondTargetLeft = new MainTarget(
            _chance.Range(_setting.minPosXMainTarget, _setting.maxPosXMainTarget),
            _chance.Range(_setting.minSizeXSecondTarget, _setting.maxSizeXSecondTarget));
        FirstTarget = SecondTargetLeft.Next(_chance.Range(_setting.minSizeXFirstTarget, _setting.maxSizeXFirstTarget));
        SecondTargetRight = FirstTarget.Next(_chance.Range(_setting.minSizeXSecondTarget, _setting.maxSizeXSecondTarget));
    }
}

/// <summary>How well she has dropped something. After <see cref="Again"/> it comes once more.</summary>
public enum Grade { Fail, Great, Perfect, Again }

/// <summary>A piece of the board.</summary>
/// <param name="MidPos">Its middle. 0 is that of the board.</param>
/// <param name="SizeX">How wide it is.</param>
public readonly record struct MainTarget(float MidPos, float SizeX)
{
    public float MinPos => MidPos - SizeX / 2;
    public float MaxPos => MidPos + SizeX / 2;

    /// <summary>The one that touches it on the right.</summary>
    public MainTarget Next(float sizeX) => new(MaxPos + sizeX / 2, sizeX);

    /// <summary>Edges that only touch do not count.</summary>
    public bool Overlaps(MainTarget other) => MaxPos > other.MinPos && MinPos < other.MaxPos;
}
