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
    private const double PauseFactor = 1.5, MinPauseSeconds = 0.4, MaxPauseSeconds = 1, MaxBlockedSeconds = 2;

    // On a new screen, a press that follows the previous one within this time is dropped, as part of the same quick series.
    private const double RepeatedPressSeconds = 0.25;

    // Screen and time of the last press that was let through.
    private Canvas? _lastAcceptedCanvas;
    private double _lastAcceptedTime = double.NegativeInfinity;

    // Time of the last press of any kind, and the seconds between it and the one before.
    private double _lastPressTime = double.NegativeInfinity, _pressInterval;

    // Time from which the pause counts: that of the last press on a screen, of the last dropped one, or of the last call of Restart.
    private double _pauseStartTime = double.NegativeInfinity;

    // Time of the last press on a screen, or of the last call of Restart.
    private double _lastScreenPressTime = double.NegativeInfinity;

    /// <summary>How long the last click was held, in seconds. Players who press slowly also make longer pauses in a double click.</summary>
    public double LastHoldSeconds { private get; set; }

    /// <summary>Whether a press would follow the last one as quickly as the second one of a double click.</summary>
    public bool IsQuick => stage.Now < _lastPressTime + DoubleClickSeconds;

    /// <summary>Whether a press would reach the game world, below all screens.</summary>
    public bool IsWorldInputAllowed => stage.Now >= _lastScreenPressTime + MaxBlockedSeconds
        || stage.Now >= _pauseStartTime + Math.Clamp(_pressInterval * PauseFactor, MinPauseSeconds, MaxPauseSeconds);

    private double DoubleClickSeconds => Math.Min(MinPauseSeconds + LastHoldSeconds, MaxPauseSeconds);

    /// <summary>Registers a press, and returns whether it must be ignored.</summary>
    /// <param name="screen">The screen it hits, or null for the game world.</param>
    /// <param name="isIntended">Whether the press is certainly intended. It is never ignored then.</param>
    public bool RegisterPress(Canvas? screen, bool isIntended)
    {
        bool isTooSoon = !isIntended && (screen is null ? !IsWorldInputAllowed : screen != _lastAcceptedCanvas && HasJustOpened(screen));
        (_pressInterval, _lastPressTime) = (stage.Now - _lastPressTime, stage.Now);
        _pauseStartTime = screen is null && !isTooSoon ? double.NegativeInfinity : stage.Now;
        if (screen is not null) _lastScreenPressTime = stage.Now;
        if (!isTooSoon) (_lastAcceptedCanvas, _lastAcceptedTime) = (screen, stage.Now);
        return isTooSoon;
    }

    /// <summary>
    /// Whether the screen has opened so recently that the player can't have meant it. Counts from the press that has opened it, or
    /// from its opening, if that came later.
    /// </summary>
    private bool HasJustOpened(Canvas screen) => stage.Now < _lastAcceptedTime + MaxBlockedSeconds
        && stage.Now < Math.Max(Math.Max(_lastAcceptedTime, screen.OpenedAt) + DoubleClickSeconds, _lastPressTime + RepeatedPressSeconds);

    /// <summary>
    /// Call when a press has changed what the next one would do on the same screen, so that a quick second press is ignored.
    /// </summary>
    public void TreatScreenAsNew() => _lastAcceptedCanvas = null;

    /// <summary>Forgets the interval between presses. Call when the player has done something else in between.</summary>
    public void ResetPressInterval() => _pressInterval = 0;

    /// <inheritdoc cref="Input.RestartDebounce"/>
    public void Restart()
    {
        bool isStillPressing = Math.Max(_pressInterval, stage.Now - _lastPressTime) < MaxBlockedSeconds;
        if (IsWorldInputAllowed && !isStillPressing) ResetPressInterval();
        _pauseStartTime = _lastScreenPressTime = stage.Now;
    }
}
