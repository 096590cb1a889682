using localization;

namespace userInterface;

/// <summary>
/// Shows notifications at the edge of the screen, one after the other, without interrupting the game. They wait while a cutscene,
/// a dialogue or a pop-up has the player's attention. Other systems can let an action wait in the same way, see
/// <see cref="RunWhenFree"/>.
/// </summary>
public sealed class GameNotification : Canvas
{
    // Y positions: below the coins in the upper corner, above the item bar, or on the frame of an open panel, where nothing is
    // covered; the shadow of the banner then lies below the edge of the screen.
    private const float BelowCoinsY = 256, AboveItemBarY = -112, OnPanelFrameY = 14;

    // Pause between the end of a cutscene or a dialogue and the next notification.
    private const float PauseSeconds = 0.8f;

    /// <summary>Reading time per character.</summary>
    public const float ReadingSecondsPerCharacter = 0.055f;

    private const float MinReadingSeconds = 1.2f;

    // How much longer a notification stays if no other waits.
    private const float ExtraTimeFactor = 1.8f;

    private readonly UITheme _theme;
    private readonly List<QueuedNotification> _queue = [];
    private readonly List<DeferredAction> _deferredActions = [];
    private float _pauseSecondsLeft;

    // The visible notification until the player has had time to read it. If it is interrupted before, it is shown again.
    private QueuedNotification? _unreadNotification;
    private float _visibleSeconds, _readingSeconds;

    public GameNotification(UITheme theme)
    {
        _theme = theme;
        Order = CanvasOrders.Notifications;
        TakesFocus = false;
        Root.IsTouchable = false;
    }

    /// <summary>
    /// Returns whether to show notifications at the lower edge. At the upper one they would cover shop signs, or the contents of a panel.
    /// </summary>
    public Func<bool> CheckFitsAtBottom { get; init; } = static () => false;

    /// <summary>Returns whether a panel is open. This may change while a notification is visible.</summary>
    public Func<bool> CheckPanelOpen { get; init; } = static () => false;

    /// <summary>Returns whether a pop-up is open. The visible notification then stays, and new ones wait.</summary>
    public Func<bool> CheckPopUpOpen { get; init; } = static () => false;

    /// <summary>Returns whether a cutscene or a dialogue has the player's attention. Notifications wait until it ends.</summary>
    public Func<bool> CheckPlayerBusy { get; set; } = static () => false;

    /// <summary>Whether actions passed to <see cref="RunWhenFree"/> are still waiting.</summary>
    public bool HasDeferredActions => _deferredActions.Count > 0;

    private bool IsPlayerFree => _pauseSecondsLeft <= 0 && !CheckPlayerBusy() && !CheckPopUpOpen();

    /// <summary>Runs an action now, or as soon as no cutscene, dialogue or pop-up has the player's attention.</summary>
    /// <param name="action">Shows or plays something that would interrupt.</param>
    /// <param name="condition">Further condition that must hold before the action runs, or null.</param>
    public void RunWhenFree(Action action, Func<bool>? condition = null)
    {
        var deferred = new DeferredAction(action, condition);
        if (IsPlayerFree && deferred.IsDue) action.RaiseSafely(Stage.Log);
        else _deferredActions.Add(deferred);
    }

    /// <summary>Drops all notifications and deferred actions. Call when another game begins.</summary>
    public void Clear()
    {
        _deferredActions.Clear();
        _queue.Clear();
        _unreadNotification = null;
        Root.Clear();
    }

    /// <summary>
    /// Shows a notification, after those that came before it. It waits while a cutscene, a dialogue or a pop-up has the player's
    /// attention.
    /// </summary>
    /// <param name="text">The text of the notification.</param>
    /// <param name="icon">A picture beside the text, or null.</param>
    /// <param name="isStillRelevant">Drops the waiting notification once this returns false. Null keeps it until it has been shown.</param>
    public void OnNotification(string text, Picture? icon, Func<bool>? isStillRelevant = null)
    {
        _queue.Add(new QueuedNotification(text, icon, isStillRelevant));
        ShowNext();
    }

    /// <summary>
    /// Shows feedback for an action of the player at once, even in a cutscene. It replaces the visible notification, which returns
    /// later if the player hasn't had time to read it.
    /// </summary>
    public void ShowFeedback(string text, Picture? icon)
    {
        Interrupt();
        Show(text, icon);
    }

    protected override void OnUpdate()
    {
        if (Children is [var banner])
        {
            if (CheckPanelOpen()) (banner.Anchor, banner.Y) = (Anchor.BottomRight, OnPanelFrameY);
            else if (banner.Y == OnPanelFrameY) banner.Y = AboveItemBarY; // the item bar is visible again
        }
        bool isPlayerBusy = CheckPlayerBusy();
        // Only when the cutscene begins: feedback for what the player does in it stays visible.
        if (isPlayerBusy && _pauseSecondsLeft < PauseSeconds) Interrupt();
        _pauseSecondsLeft = isPlayerBusy ? PauseSeconds : _pauseSecondsLeft - Stage.DeltaSeconds;
        if (!CheckPopUpOpen()) RemoveWhenRead();
        if (!IsPlayerFree) return;

        ShowNext();
        // Checks again after each action, since one may open a pop-up.
        while (IsPlayerFree && _deferredActions.FindIndex(static deferred => deferred.IsDue) is >= 0 and var index)
        {
            Action action = _deferredActions[index].Callback;
            _deferredActions.RemoveAt(index);
            action.RaiseSafely(Stage.Log);
        }
    }

    /// <summary>Removes the visible notification when its time is over.</summary>
    private void RemoveWhenRead()
    {
        _visibleSeconds += Stage.DeltaSeconds;
        if (_visibleSeconds < _readingSeconds) return;

        _unreadNotification = null;
        bool isNextWaiting = IsPlayerFree && _queue.Count > 0;
        if (!isNextWaiting && _visibleSeconds < _readingSeconds * ExtraTimeFactor) return;

        if (Children is [Banner { IsSlidingOut: false } banner]) banner.SlideOut();
    }

    /// <summary>Removes the visible notification. One that the player hasn't had time to read becomes the next one again.</summary>
    private void Interrupt()
    {
        if (_unreadNotification is { } unread) _queue.Insert(0, unread);
        _unreadNotification = null;
        Root.Clear();
    }

    private void ShowNext()
    {
        if (!IsPlayerFree || Children.Count > 0) return;

        _queue.RemoveAll(static notification => notification.Condition?.Invoke() == false);
        if (_queue is not [var notification, ..]) return;

        _queue.RemoveAt(0);
        _unreadNotification = notification;
        Show(TranslationTracker.Retranslate(notification.Text), notification.Icon);
    }

    private void Show(string text, Picture? icon)
    {
        var banner = new Banner(_theme, icon, text) { Name = "notification", X = -28 };
        (banner.Anchor, banner.Y) = CheckFitsAtBottom() ? (Anchor.BottomRight, AboveItemBarY) : (Anchor.TopRight, BelowCoinsY);
        Root.Add(banner).SlideIn();
        _visibleSeconds = 0;
        _readingSeconds = MathF.Max(MinReadingSeconds, text.Length * ReadingSecondsPerCharacter);
    }

    private readonly record struct QueuedNotification(string Text, Picture? Icon, Func<bool>? Condition);

    private readonly record struct DeferredAction(Action Callback, Func<bool>? Condition)
    {
        public bool IsDue => Condition?.Invoke() != false;
    }
}
