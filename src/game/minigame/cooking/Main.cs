namespace minigame;

/// <summary>
/// A pan in the cooking game: its rules and state. Ingredients slide along the board one by one, and the player drops each of them over
/// one of the target zones, which change every time. A single miss spoils the dish, unless <see cref="IsLenient"/> is set.
/// </summary>
public sealed class Main
{
    /// <summary>Ends of the board, measured from its center. Ingredients slide from right to left.</summary>
    public const float StartX = 568, EndX = -568;

    // Pause between two ingredients, so that an accidental second press doesn't drop the next one.
    private const float PauseSeconds = 0.3f;

    private readonly CookingData.Setting _setting;
    private readonly RandomSource _random;
    private readonly int _ingredientCount;
    private readonly List<int> _remainingIngredients;
    private float _pauseSecondsLeft;

    /// <param name="setting">Speed of the ingredients, and sizes of the zones.</param>
    /// <param name="count">Number of ingredients.</param>
    /// <param name="random">Decides on the order of the ingredients and on the zones.</param>
    public Main(CookingData.Setting setting, int count, RandomSource random)
    {
        _setting = setting;
        _random = random;
        _ingredientCount = count;
        _remainingIngredients = [.. Enumerable.Range(0, count)];
        PlaceTargets();
    }

    /// <summary>Raised when an ingredient has been dropped, or has reached the end of the board.</summary>
    public event Action<Grade>? Judged;

    public bool IsPlaying { get; private set; }

    /// <summary>Whether the next miss is forgiven: the same ingredient then slides past once more.</summary>
    public bool IsLenient { get; set; }

    /// <summary>Whether all ingredients are in the pan.</summary>
    public bool IsDone => _remainingIngredients.Count == 0;

    /// <summary>Fraction of the ingredients that are in the pan, from 0 to 1.</summary>
    public float FillLevel => 1 - _remainingIngredients.Count / (float)_ingredientCount;

    /// <summary>Index of the current ingredient. When the pan is done, the index of the last one.</summary>
    public int CurrentIndex { get; private set; }

    /// <summary>Whether an ingredient is visible and can be dropped.</summary>
    public bool IsSliding => IsPlaying && _pauseSecondsLeft <= 0;

    /// <summary>Position of the ingredient's center.</summary>
    public float X { get; private set; }

    /// <summary>Current speed of the ingredient, in units per second.</summary>
    public float Speed => IsSliding ? _setting.defaultSpeed : 0;

    /// <summary>The perfect zone, between the two others.</summary>
    public MainTarget PerfectZone { get; private set; }
    public MainTarget LeftGreatZone { get; private set; }
    public MainTarget RightGreatZone { get; private set; }

    public void Play()
    {
        IsPlaying = true;
        CurrentIndex = _random.Pick(_remainingIngredients);
        SlideIn();
    }

    /// <summary>Stops the pan when the dish has been spoiled.</summary>
    public void Stop() => IsPlaying = false;

    public void Advance(float seconds)
    {
        if (!IsPlaying) return;

        if (_pauseSecondsLeft > 0) _pauseSecondsLeft -= seconds;
        else X -= _setting.defaultSpeed * seconds;
        if (X < EndX) Drop();
    }

    /// <summary>Drops the sliding ingredient, if there is one.</summary>
    public void Drop()
    {
        if (!IsSliding) return;

        Grade grade = Judge();
        if (grade is Grade.Great or Grade.Perfect) _remainingIngredients.Remove(CurrentIndex);
        IsPlaying = grade != Grade.Fail && !IsDone;
        Judged?.Invoke(grade);
        if (!IsPlaying) return;

        PlaceTargets();
        if (grade == Grade.Forgiven) IsLenient = false;
        else CurrentIndex = _random.Pick(_remainingIngredients);
        SlideIn();
    }

    private Grade Judge()
    {
        var ingredient = new MainTarget(X, _setting.defaultSize);
        if (ingredient.Overlaps(PerfectZone)) return Grade.Perfect;
        if (ingredient.Overlaps(LeftGreatZone) || ingredient.Overlaps(RightGreatZone)) return Grade.Great;
        return IsLenient ? Grade.Forgiven : Grade.Fail;
    }

    private void SlideIn()
    {
        X = StartX;
        _pauseSecondsLeft = PauseSeconds;
    }

    // The settings call the perfect zone the first target, and the zones at both sides of it the second ones.
    private void PlaceTargets()
    {
        LeftGreatZone = new MainTarget(
            _random.Range(_setting.minPosXMainTarget, _setting.maxPosXMainTarget),
            _random.Range(_setting.minSizeXSecondTarget, _setting.maxSizeXSecondTarget));
        PerfectZone = LeftGreatZone.Next(_random.Range(_setting.minSizeXFirstTarget, _setting.maxSizeXFirstTarget));
        RightGreatZone = PerfectZone.Next(_random.Range(_setting.minSizeXSecondTarget, _setting.maxSizeXSecondTarget));
    }
}

/// <summary>How well an ingredient was dropped. Fail and Forgiven are misses; a forgiven one can be repeated.</summary>
public enum Grade { Fail, Great, Perfect, Forgiven }

/// <summary>A section of the board: a target zone, or the width of an ingredient.</summary>
/// <param name="MidPos">Position of its center. 0 is the center of the board.</param>
/// <param name="SizeX">Width.</param>
public readonly record struct MainTarget(float MidPos, float SizeX)
{
    public float MinPos => MidPos - SizeX / 2;
    public float MaxPos => MidPos + SizeX / 2;

    /// <summary>Creates the section that adjoins this one on the right.</summary>
    public MainTarget Next(float sizeX) => new(MaxPos + sizeX / 2, sizeX);

    /// <summary>Whether the sections overlap. Edges that only touch don't count.</summary>
    public bool Overlaps(MainTarget other) => MaxPos > other.MinPos && MinPos < other.MaxPos;
}
