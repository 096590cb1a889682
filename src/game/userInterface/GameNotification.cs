using localization;

namespace userInterface;

/// <summary>
/// Shows notifications at the edge of the screen, one after the other, without interrupting the game. They wait while a cutscene,
/// a dialogue or a pop-up has the player's attention.
/// </summary>
public sealed class GameNotification : Canvas
{
    // Y positions: below the coins in the upper corner, above the item bar, or on the frame of an open panel, where nothing is
    // covered.
    private const float HighY = 256, LowY = -112, FrameY = 14;

    // Pause between the end of a cutscene and the next notification.
    private const float PauseSeconds = 0.8f;

    /// <summary>Reading time per character. A notification stays longer if no other waits.</summary>
    public const float SecondsToReadLetter = 0.055f;

    private const float LeastSeconds = 1.2f, SlowReader = 1.8f;

    private readonly UITheme _theme;
    private readonly List<News> _waiting = [];
    private readonly List<HeldBack> _heldBack = [];
    private float _pause;

    // The visible notification until the player has had time to read it. If a cutscene interrupts it, it is shown again.
    private News? _unread;
    private float _secondsSeen, _secondsToRead;

    public GameNotification(UITheme theme)
    {
        _theme = theme;
        Order = CanvasOrders.Notifications;
        TakesFocus = false;
        Root.IsTouchable = false;
    }

    /// <summary>
    /// Whether to show notifications at the lower edge. At the upper one they would cover shop signs, or the contents of a panel.
    /// </summary>
    public Func<bool> HasRoomBelow { get; init; } = static () => false;

    /// <summary>Whether a panel is open. May change while a notification is visible.</summary>
    public Func<bool> IsOverPanel { get; init; } = static () => false;

    /// <summary>Whether a pop-up is open. The visible notification then stays, and new ones wait.</summary>
    public Func<bool> IsCovered { get; init; } = static () => false;

    /// <summary>Whether a cutscene or a dialogue has the player's attention. Notifications wait until it ends.</summary>
    public Func<bool> ShouldDefer { get; set; } = static () => false;

    /// <summary>Whether actions passed to <see cref="WhenFree"/> are still waiting.</summary>
    public bool HoldsBack => _heldBack.Count > 0;

    private bool IsFree => _pause <= 0 && !ShouldDefer() && !IsCovered();

    /// <summary>Runs an action now, or as soon as no cutscene, dialogue or pop-up has the player's attention.</summary>
    /// <param name="news">Shows or plays something that would interrupt.</param>
    /// <param name="isTime">Further condition that must hold before the action runs, or null.</param>
    public void WhenFree(Action news, Func<bool>? isTime = null)
    {
        var held = new HeldBack(news, isTime);
        if (IsFree && held.IsDue) news.RaiseSafely(Stage.Log);
        else _heldBack.Add(held);
    }

    /// <summary>Drops all notifications. Call when another game begins.</summary>
    public void Clear()
    {
        _heldBack.Clear();
        _waiting.Clear();
        _unread = null;
        Root.Clear();
    }

    /// <summary>Shows a notification, after those that came before it.</summary>
    /// <param name="text">The text of the notification.</param>
    /// <param name="icon">A picture beside the text, or null.</param>
    /// <param name="isStillNews">Drops the waiting notification once this returns false. Null keeps it until it has been shown.</param>
    public void OnNotification(string text, Picture? icon, Func<bool>? isStillNews = null)
    {
        _waiting.Add(new News(text, icon, isStillNews));
        ShowNext();
    }

    /// <summary>Shows feedback for an action of the player at once, in place of the visible notification.</summary>
    public void Answer(string text, Picture? icon)
    {
        Interrupt();
        Show(text, icon);
    }

    protected override void OnUpdate()
    {
        if (Children is [var passing])
        {
            if (IsOverPanel()) (passing.Anchor, passing.Y) = (Anchor.BottomRight, FrameY);
            else if (passing.Y == FrameY) passing.Y = LowY; // the item bar is visible again
        }
        bool isAbsorbed = ShouldDefer();
        // Only when the cutscene begins: feedback for what the player does in it stays visible.
        if (isAbsorbed && _pause < PauseSeconds) Interrupt();
        _pause = isAbsorbed ? PauseSeconds : _pause - Stage.DeltaSeconds;
        if (!IsCovered()) RemoveWhenRead();
        if (!IsFree) return;

        ShowNext();
        // Checks again after each action, since one may open a pop-up.
        while (IsFree && _heldBack.FindIndex(static held => held.IsDue) is >= 0 and var next)
        {
            Action news = _heldBack[next].News;
            _heldBack.RemoveAt(next);
            news.RaiseSafely(Stage.Log);
        }
    }

    /// <summary>Removes the visible notification when its time is over.</summary>
    private void RemoveWhenRead()
    {
        _secondsSeen += Stage.DeltaSeconds;
        if (_secondsSeen < _secondsToRead) return;

        _unread = null;
        bool isNextComing = IsFree && _waiting.Count > 0;
        if (!isNextComing && _secondsSeen < _secondsToRead * SlowReader) return;
        if (Children is [Banner { IsLeaving: false } passing]) passing.Leave();
    }

    /// <summary>Removes the visible notification. If it was too short to read, it becomes the next one again.</summary>
    private void Interrupt()
    {
        if (_unread is { } unread) _waiting.Insert(0, unread);
        _unread = null;
        Root.Clear();
    }

    private void ShowNext()
    {
        if (!IsFree || Children.Count > 0) return;

        _waiting.RemoveAll(static news => news.IsStillNews?.Invoke() == false);
        if (_waiting is not [var news, ..]) return;

        _waiting.RemoveAt(0);
        _unread = news;
        Show(TranslationTracker.Retranslate(news.Text), news.Icon);
    }

    private void Show(string text, Picture? icon)
    {
        var next = new Banner(_theme, icon, text) { Name = "notification", X = -28 };
        (next.Anchor, next.Y) = HasRoomBelow() ? (Anchor.BottomRight, LowY) : (Anchor.TopRight, HighY);
        Root.Add(next).Come();
        (_secondsSeen, _secondsToRead) = (0, MathF.Max(LeastSeconds, text.Length * SecondsToReadLetter));
    }

    private readonly record struct News(string Text, Picture? Icon, Func<bool>? IsStillNews);

    private readonly record struct HeldBack(Action News, Func<bool>? IsTime)
    {
        public bool IsDue => IsTime?.Invoke() != false;
    }
}
