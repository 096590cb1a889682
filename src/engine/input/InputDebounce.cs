namespace engine;

/// <summary>
/// Debounce filter for keys and clicks. Players who press quickly, for example to skip a dialogue, often press once more than they
/// meant to. That press is dropped if it hits a screen that has just opened, or the game world just after a screen has closed.
/// </summary>
internal sealed class InputDebounce(Stage stage)
{
    // Presses are never dropped for longer than this, so that a player who keeps pressing isn't locked out.
    private const double MaxBlockedSeconds = 2;

    // A new screen drops presses for the time of a double click. How long the player holds the button is added to the minimum.
    private const double MinDoubleClickSeconds = 0.4, MaxDoubleClickSeconds = 1;

    // A new screen also drops a press that follows the previous one within this time, as part of the same quick series.
    private const double SeriesIntervalSeconds = 0.25;

    // After a press on a screen, the game world drops presses until the player has paused for longer than usual: for 1.5 times the
    // interval between the last two presses.
    private const double PauseFactor = 1.5, MinPauseSeconds = 0.4, MaxPauseSeconds = 1;

    // The last press, accepted or not, and the seconds between it and the one before.
    private double _lastPressTime = double.NegativeInfinity;
    private double _pressInterval;

    // The last accepted press, and the screen that it hit. That screen is not new, and accepts the next press at once.
    private double _lastAcceptedTime = double.NegativeInfinity;
    private Canvas? _lastAcceptedScreen;

    // Since when the game world waits for a pause: the last press on a screen, or the last restart. Null if it doesn't wait.
    private double? _worldBlockedSince;

    /// <summary>How long the last click was held, in seconds. Players who press slowly also make longer pauses in a double click.</summary>
    public double LastHoldSeconds { private get; set; }

    /// <summary>Whether a press now would follow the last one as quickly as in a double click.</summary>
    public bool IsWithinDoubleClick => stage.Now < _lastPressTime + DoubleClickSeconds;

    /// <summary>Whether the game world would accept a press now.</summary>
    public bool IsWorldInputAllowed
    {
        get
        {
            if (_worldBlockedSince is not { } blockedSince || stage.Now >= blockedSince + MaxBlockedSeconds) return true;

            double pauseSeconds = Math.Clamp(_pressInterval * PauseFactor, MinPauseSeconds, MaxPauseSeconds);
            return stage.Now >= Math.Max(blockedSince, _lastPressTime) + pauseSeconds;
        }
    }

    private double DoubleClickSeconds => Math.Min(MinDoubleClickSeconds + LastHoldSeconds, MaxDoubleClickSeconds);

    /// <summary>Registers a press, and returns whether it is accepted. If not, the caller must ignore it.</summary>
    /// <param name="screen">The screen it hits, or null for the game world.</param>
    /// <param name="isIntended">Whether the player certainly means this press. It is always accepted then.</param>
    public bool TryAcceptPress(Canvas? screen, bool isIntended)
    {
        bool isAccepted = isIntended || (screen is null ? IsWorldInputAllowed : IsScreenReady(screen));
        _pressInterval = stage.Now - _lastPressTime;
        _lastPressTime = stage.Now;
        if (screen is not null) _worldBlockedSince = stage.Now;
        else if (isAccepted) _worldBlockedSince = null;

        if (isAccepted)
        {
            _lastAcceptedScreen = screen;
            _lastAcceptedTime = stage.Now;
        }
        return isAccepted;
    }

    /// <summary>
    /// Call when a press has changed what the next one would do on the same screen, so that a quick second press is dropped.
    /// </summary>
    public void TreatScreenAsNew() => _lastAcceptedScreen = null;

    /// <summary>Forgets the interval between presses. Call when the player has done something else in between.</summary>
    public void ResetPressInterval() => _pressInterval = 0;

    /// <inheritdoc cref="Input.RestartDebounce"/>
    public void Restart()
    {
        // The interval tells how long to wait only if the player has pressed until now, as in a cutscene.
        bool isStillPressing = Math.Max(_pressInterval, stage.Now - _lastPressTime) < MaxBlockedSeconds;
        if (IsWorldInputAllowed && !isStillPressing) ResetPressInterval();
        _worldBlockedSince = stage.Now;
    }

    /// <summary>Whether the player has had time to see the screen.</summary>
    private bool IsScreenReady(Canvas screen)
    {
        if (screen == _lastAcceptedScreen || stage.Now >= _lastAcceptedTime + MaxBlockedSeconds) return true;

        // A screen that was open before became visible with the last accepted press, which has closed the one above it.
        double visibleSince = Math.Max(screen.OpenedAt, _lastAcceptedTime);
        return stage.Now >= visibleSince + DoubleClickSeconds && stage.Now >= _lastPressTime + SeriesIntervalSeconds;
    }
}
