using localization;

namespace userInterface;

/// <summary>
/// Lets messages pass by at the edge of the screen, one after the other. She goes on playing meanwhile; but nothing breaks in on
/// what has her whole attention.
/// </summary>
public sealed class GameNotification : Canvas
{
    // Below her purse, or on the lower edge: above what looks over it there, or on the frame of a panel, where nothing is to be read.
    private const float HighY = 256, LowY = -112, FrameY = 14;

    // When a scene is over she looks round first.
    private const float BreathSeconds = 0.8f;

    /// <summary>What words need that pass by. Whoever reads slowly has more time, as long as nothing else waits.</summary>
    public const float SecondsToReadLetter = 0.055f;

    private const float LeastSeconds = 1.2f, SlowReader = 1.8f;

    private readonly Kit _kit;
    private readonly List<News> _waiting = [];
    private readonly List<HeldBack> _heldBack = [];
    private float _breath;

    // What passes by now, until she has had the time to read it: a talk may begin meanwhile.
    private News? _unread;
    private float _secondsSeen, _secondsToRead;

    public GameNotification(Kit kit)
    {
        _kit = kit;
        Order = CanvasOrders.Notifications;
        TakesFocus = false;
        Root.IsTouchable = false;
    }

    /// <summary>
    /// Whether the lower edge is free: higher up it would lie on the signs of the shops, and on what she handles in a panel.
    /// </summary>
    public Func<bool> HasRoomBelow { get; init; } = static () => false;

    /// <summary>Whether a panel is open. It may open or close while a message passes by.</summary>
    public Func<bool> IsOverPanel { get; init; } = static () => false;

    /// <summary>Whether a pop-up lies over it. What passes by stands still meanwhile, and what comes in waits.</summary>
    public Func<bool> IsCovered { get; init; } = static () => false;

    /// <summary>Whether something has her whole attention. What comes in passing waits for its end.</summary>
    public Func<bool> IsAbsorbed { get; set; } = static () => false;

    /// <summary>Something waits until she is free.</summary>
    public bool HoldsBack => _heldBack.Count > 0;

    private bool IsFree => _breath <= 0 && !IsAbsorbed() && !IsCovered();

    /// <summary>Runs this now, or as soon as she has an ear for news again.</summary>
    /// <param name="news">What she is to see or hear.</param>
    /// <param name="isTime">Must hold, too, if it is not for any moment.</param>
    public void WhenFree(Action news, Func<bool>? isTime = null)
    {
        var held = new HeldBack(news, isTime);
        if (IsFree && held.IsDue) news.Tell(Stage.Log);
        else _heldBack.Add(held);
    }

    /// <summary>Another life begins: what she has not heard yet was not hers.</summary>
    public void Forget()
    {
        _heldBack.Clear();
        _waiting.Clear();
        _unread = null;
        Root.Clear();
    }

    /// <summary>Shows it now, or when all that came before have left.</summary>
    /// <param name="text">What she reads.</param>
    /// <param name="icon">Beside it.</param>
    /// <param name="isStillNews">Once this no longer holds, she need not hear of it. Without one it waits as long as it has to.</param>
    public void OnNotification(string text, Picture? icon, Func<bool>? isStillNews = null)
    {
        _waiting.Add(new News(text, icon, isStillNews));
        ShowNext();
    }

    /// <summary>Shows it at once, in place of the answer before it. News can wait.</summary>
    public void Answer(string text, Picture? icon)
    {
        PutOff();
        Show(text, icon);
    }

    protected override void OnUpdate()
    {
        if (Children is [var passing])
        {
            if (IsOverPanel()) (passing.Anchor, passing.Y) = (Anchor.BottomRight, FrameY);
            else if (passing.Y == FrameY) passing.Y = LowY; // now her things are there
        }
        bool isAbsorbed = IsAbsorbed();
        if (isAbsorbed && _breath < BreathSeconds) PutOff(); // it has just begun. What her hand does in it is still answered
        _breath = isAbsorbed ? BreathSeconds : _breath - Stage.DeltaSeconds;
        if (!IsCovered()) LetGo();
        if (!IsFree) return;

        ShowNext();
        // One of them may open a pop-up that covers the next.
        while (IsFree && _heldBack.FindIndex(static held => held.IsDue) is >= 0 and var next)
        {
            Action news = _heldBack[next].News;
            _heldBack.RemoveAt(next);
            news.Tell(Stage.Log);
        }
    }

    /// <summary>Lets it leave when she has read it.</summary>
    private void LetGo()
    {
        _secondsSeen += Stage.DeltaSeconds;
        if (_secondsSeen < _secondsToRead) return;

        _unread = null;
        bool isNextComing = IsFree && _waiting.Count > 0;
        if (!isNextComing && _secondsSeen < _secondsToRead * SlowReader) return;
        if (Children is [Banner { IsLeaving: false } passing]) passing.Leave();
    }

    /// <summary>Takes away what is seen. If she cannot have read it, it comes again later, before all that came after it.</summary>
    private void PutOff()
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
        Show(Spoken.Anew(news.Text), news.Icon);
    }

    private void Show(string text, Picture? icon)
    {
        var next = new Banner(_kit, icon, text) { Name = "notification", X = -28 };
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
