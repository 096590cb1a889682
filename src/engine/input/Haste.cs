namespace engine;

/// <summary>
/// Who strikes twice in haste, with a key or the pointer, does not mean what has opened at the first. And who reads goes on at
/// her own pace when there is nothing left to read: what lies below all screens waits for a calm moment.
/// </summary>
internal sealed class Haste(Stage stage)
{
    // A calm moment is longer than her hand takes from strike to strike, and comes by itself when everybody has seen that it is over:
    // or whoever means the game, and goes on striking, would never be heard.
    private const double Unevenness = 1.5, LeastSeconds = 0.4, MostSeconds = 1, SeenSeconds = 2;

    // Who drums on has not stopped to read.
    private const double DrumSeconds = 0.25;

    // The last strike that did something.
    private Canvas? _screen;
    private double _struckAt = double.NegativeInfinity;

    // The last one at all, and the seconds between it and the one before.
    private double _lastAt = double.NegativeInfinity, _pace;
    private double _restlessAt = double.NegativeInfinity;

    // When there was last something to read.
    private double _readAt = double.NegativeInfinity;

    /// <summary>Whether a strike would be meant for the game below all screens.</summary>
    public bool IsCalm => stage.Now >= _readAt + SeenSeconds
        || stage.Now >= _restlessAt + Math.Clamp(_pace * Unevenness, LeastSeconds, MostSeconds);

    /// <summary>True when this strike shall do nothing.</summary>
    /// <param name="screen">Where it falls; null is the game below.</param>
    /// <param name="isMeant">It cannot be a slip.</param>
    public bool Strike(Canvas? screen, bool isMeant)
    {
        bool isHasty = !isMeant && (screen is null ? !IsCalm : screen != _screen && IsUnread(screen));
        (_pace, _lastAt) = (stage.Now - _lastAt, stage.Now);
        _restlessAt = screen is null && !isHasty ? double.NegativeInfinity : stage.Now;
        if (screen is not null) _readAt = stage.Now;
        if (!isHasty) (_screen, _struckAt) = (screen, stage.Now);
        return isHasty;
    }

    /// <summary>What she has struck for may take a while to open. As long as she waits for it she may strike again.</summary>
    private bool IsUnread(Canvas screen) => stage.Now < _struckAt + SeenSeconds
        && stage.Now < Math.Max(Math.Max(_struckAt, screen.OpenedAt) + LeastSeconds, _lastAt + DrumSeconds);

    /// <summary>Her last strike has put something else under her hand, and the screen is still the same.</summary>
    public void Renew() => _screen = null;

    /// <summary>Her hand does something else: it no longer goes on by itself.</summary>
    public void LoseThePace() => _pace = 0;

    /// <inheritdoc cref="Input.BeginAnew"/>
    public void BeginAnew()
    {
        bool strikesOn = Math.Max(_pace, stage.Now - _lastAt) < SeenSeconds;
        if (IsCalm && !strikesOn) LoseThePace();
        _restlessAt = _readAt = stage.Now;
    }
}
