namespace engine;

/// <summary>
/// Debounce filter for keys and clicks: drops a press that comes too soon to be meant for the screen that has just opened, or for
/// the game world after a screen has closed.
/// </summary>
internal sealed class InputDebounce(Stage stage)
{
    // After a press on a screen, the game world accepts presses again as soon as the player has paused: for 1.5 times the interval
    // between the last two presses, but at least 0.4 s and at most 1 s. Otherwise, it accepts them 2 s after
    // the last press on a screen, so that a player who keeps pressing isn't locked out.
    private const double Unevenness = 1.5, LeastSeconds = 0.4, MostSeconds = 1, SeenSeconds = 2;

    // On a new screen, a press that follows the previous one within this time is dropped, as part of the same quick series.
    private const double DrumSeconds = 0.25;

    // Screen and time of the last press that was let through.
    private Canvas? _screen;
    private double _struckAt = double.NegativeInfinity;

    // Time of the last press of any kind, and the seconds between it and the one before.
    private double _lastAt = double.NegativeInfinity, _pace;

    // Time from which the pause counts: that of the last press on a screen, of the last dropped one, or of the last call of Restart.
    private double _restlessAt = double.NegativeInfinity;

    // Time of the last press on a screen, or of the last call of Restart.
    private double _readAt = double.NegativeInfinity;

    /// <summary>How long the last click was held, in seconds. Players who press slowly also make longer pauses in a double click.</summary>
    public double HeldSeconds { private get; set; }

    /// <summary>Whether a press would follow the last one as quickly as the second one of a double click.</summary>
    public bool IsQuick => stage.Now < _lastAt + DoubleClickSeconds;

    /// <summary>Whether a press would reach the game world, below all screens.</summary>
    public bool IsWorldInputAllowed => stage.Now >= _readAt + SeenSeconds
        || stage.Now >= _restlessAt + Math.Clamp(_pace * Unevenness, LeastSeconds, MostSeconds);

    private double DoubleClickSeconds => Math.Min(LeastSeconds + HeldSeconds, MostSeconds);

    /// <summary>Registers a press, and returns whether it must be ignored.</summary>
    /// <param name="screen">The screen it hits, or null for the game world.</param>
    /// <param name="isMeant">Whether the press is certainly intended. It is never ignored then.</param>
    public bool Strike(Canvas? screen, bool isMeant)
    {
        bool isHasty = !isMeant && (screen is null ? !IsWorldInputAllowed : screen != _screen && IsUnread(screen));
        (_pace, _lastAt) = (stage.Now - _lastAt, stage.Now);
        _restlessAt = screen is null && !isHasty ? double.NegativeInfinity : stage.Now;
        if (screen is not null) _readAt = stage.Now;
        if (!isHasty) (_screen, _struckAt) = (screen, stage.Now);
        return isHasty;
    }

    /// <summary>
    /// Whether the screen has opened so recently that the player can't have meant it. Counts from the press that has opened it, or
    /// from its opening, if that came later.
    /// </summary>
    private bool IsUnread(Canvas screen) => stage.Now < _struckAt + SeenSeconds
        && stage.Now < Math.Max(Math.Max(_struckAt, screen.OpenedAt) + DoubleClickSeconds, _lastAt + DrumSeconds);

    /// <summary>
    /// Call when a press has changed what the next one would do on the same screen, so that a quick second press is ignored.
    /// </summary>
    public void Renew() => _screen = null;

    /// <summary>Forgets the interval between presses. Call when the player has done something else in between.</summary>
    public void LoseThePace() => _pace = 0;

    /// <inheritdoc cref="Input.RestartDebounce"/>
    public void Restart()
    {
        bool strikesOn = Math.Max(_pace, stage.Now - _lastAt) < SeenSeconds;
        if (IsWorldInputAllowed && !strikesOn) LoseThePace();
        _restlessAt = _readAt = stage.Now;
    }
}
