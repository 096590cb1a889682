using System.Collections;
using System.Numerics;
using userInterface;

namespace cutscene;

/// <summary>
/// What a scene shows in place of the village: a black screen, a full picture, or words on black. A banner may lie over any of
/// them. There is one thing at a time: whoever still waits for the last one goes on as soon as something else is shown.
/// </summary>
public sealed class CutsceneScreenImage : Canvas
{
    private const float WidestNarration = 1300;
    private const float PointerSide = 104;

    // Whoever sits higher up than its foot and some air has it beside her.
    private const float BannerY = 32, BannerFoot = 220;

    // Until words can be read where the village or a picture was.
    private const float DarkenSeconds = 0.5f;

    private readonly Kit _kit;

    /// <summary>Takes all taps, so that nothing below can be touched while a scene plays.</summary>
    private readonly Button _listener;

    /// <summary>What is seen, the latest on top. Where it is empty, the village is.</summary>
    private readonly Element _shown = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly Image _pointer;
    private bool _isTapped;
    private int _turn;

    public CutsceneScreenImage(Kit kit)
    {
        _kit = kit;
        _listener = ReadOnButton.Create(Tap);
        _listener.Name = "story";
        _pointer = Pointer(kit);
        Bar = new Gauge(kit, "experience")
        {
            Name = "storyProgress",
            Anchor = Anchor.Middle,
            Width = 720,
            RunSeconds = 0,
            IsVisible = false,
        };
        var seen = new Element { Width = Length.Fill, Height = Length.Fill, IsTouchable = false, Children = [_shown, _pointer, Bar] };
        Order = CanvasOrders.Story;
        TakesFocus = false;
        Children = [_listener, seen, Task];
    }

    /// <summary>Where her face is in the village: what she is to do does not hang there.</summary>
    public Func<Vector2> Face { get; init; } = static () => default;

    /// <summary>Neither a picture nor words are shown. Whoever speaks over them has no face.</summary>
    public bool IsClearScreen { get; private set; } = true;

    /// <summary>Nothing is seen of the village.</summary>
    public bool IsCovered => _shown is { Children.Count: > 0, Opacity: 1 };

    private bool IsBlack => _shown is { Children: [Fill { Opacity: 1 }], Opacity: 1 };

    /// <summary>How much of what the scene needs is there by now. Whoever loads it shows and hides this.</summary>
    public Gauge Bar { get; }

    /// <summary>What she is to do, or nothing that is seen.</summary>
    public Element Task { get; } = new() { Y = BannerY, IsTouchable = false };

    /// <summary>
    /// She has her hands free in the middle of a scene: of all this only the banner is seen, and her taps are for the village.
    /// </summary>
    public bool LetsHerPlay { set => _listener.IsVisible = !value; }

    /// <summary>The scene begins, on a black screen or, with 0, in the village.</summary>
    public void Activate(float alpha)
    {
        Empty();
        SetBannerText("");
        if (alpha > 0) _shown.Add(Black()).Opacity = alpha;
        LetsHerPlay = false;
        Object.IsActive = true;
    }

    /// <summary>The scene is over.</summary>
    public void Deactivate()
    {
        Empty();
        Object.IsActive = false;
    }

    /// <summary>Shows a full picture.</summary>
    /// <param name="sprite">The picture.</param>
    /// <param name="time">How long it takes to appear.</param>
    /// <param name="waitClick">Whether it goes on only when she taps.</param>
    /// <param name="skippable">Whether a tap lets it appear at once.</param>
    /// <param name="curve">How it appears; in the usual way if not said.</param>
    /// <param name="firstView">What is seen of it first. Then it draws back.</param>
    public IEnumerator SetImage(
        Piece? sprite, float time, bool waitClick = true, bool skippable = false, Func<float, float>? curve = null, Rect? firstView = null)
    {
        if (sprite is not null) yield return Stage.Pictures.Prepare([sprite.Picture], pixelsPerUnit: 1);

        int turn = Begin();
        IsClearScreen = false;
        Element picture = sprite is null ? Black() : new FullPicture(sprite, firstView);
        yield return Appear(picture, time, skippable, curve ?? Ease.InOut, turn);
        if (waitClick) yield return AwaitTap(turn);
    }

    /// <summary>One scene ends, another begins: it gets dark for that, unless it is already.</summary>
    public IEnumerator Darken() => SetBlack(IsBlack ? 0 : 1);

    public IEnumerator SetBlack(float time, bool waitClick = false)
    {
        int turn = Begin();
        IsClearScreen = true;
        yield return Appear(Black(), time, skippable: false, Ease.InOut, turn);
        if (waitClick) yield return AwaitTap(turn);
    }

    /// <summary>The village is seen again.</summary>
    public IEnumerator ClearScreen(float time)
    {
        int turn = Begin();
        IsClearScreen = true;
        float from = _shown.Opacity;
        for (float passed = 0; passed < time; passed += Stage.DeltaSeconds)
        {
            _shown.Opacity = from * (1 - passed / time);
            yield return null;
            if (turn != _turn) yield break;
        }
        Empty();
    }

    /// <summary>Words on black, until she has read them. The first tap shows all of them, the next one goes on.</summary>
    public IEnumerator SetNarration(string text, float secondsPerLetter)
    {
        int turn = Begin();
        IsClearScreen = false;
        var words = new Label(text, _kit.Text("greeting"))
        {
            Name = "told",
            Anchor = Anchor.Middle,
            TextAlign = TextAlign.Middle,
            MaxWidth = WidestNarration,
            ShownLetters = 0,
        };
        if (!IsBlack) yield return Appear(Black(), DarkenSeconds, skippable: false, Ease.InOut, turn);
        if (turn != _turn) yield break;

        Show(Black()).Add(words);
        for (float passed = 0; words.ShownLetters < words.LetterCount && !TakeTap(); passed += Stage.DeltaSeconds)
        {
            words.ShownLetters = secondsPerLetter > 0 ? (int)(passed / secondsPerLetter) : words.LetterCount;
            yield return null;
            if (turn != _turn) yield break;
        }
        words.ShownLetters = int.MaxValue;
        yield return AwaitTap(turn);
        if (turn == _turn) words.Text = "";
    }

    /// <summary>A great many of these fall down the black screen, and a last one.</summary>
    public IEnumerator SetTumbling(Picture picture, Picture last, float seconds)
    {
        int turn = Begin();
        IsClearScreen = true;
        var things = new TumblingThings(picture, last, Stage.Chance);
        Show(Black()).Add(things);
        for (float passed = 0; passed < seconds; passed += Stage.DeltaSeconds)
        {
            things.Show(passed, seconds);
            yield return null;
            if (turn != _turn) yield break;
        }
        Show(Black());
    }

    /// <summary>Tells her what she is to do. No text hides it, and it hides no face.</summary>
    public void SetBannerText(string text)
    {
        Task.Children = string.IsNullOrWhiteSpace(text) ? [] : [new Banner(_kit, _kit.Icon("quest").Picture, text) { Name = "task" }];
        Task.IsVisible = Task.Children.Count > 0;
        if (!Task.IsVisible) return;

        Vector2 face = Stage.Canvases.PointOver(Face());
        (Task.Anchor, Task.X) = face.Y > BannerFoot ? (Anchor.Top, 0) : (Anchor.TopRight, -BannerY);
    }

    /// <summary>It says that the story waits for her.</summary>
    private static Image Pointer(Kit kit) => new(kit.Piece("button-round"))
    {
        Name = "tapToGoOn",
        Anchor = Anchor.BottomRight,
        X = -48,
        Y = -40,
        Width = PointerSide,
        Height = PointerSide,
        Align = Anchor.Middle,
        Children = [new TapSign(kit)],
    };

    private static Fill Black() => new(Color.Black);

    private void Tap() => _isTapped = true;

    private bool TakeTap()
    {
        (bool isTapped, _isTapped) = (_isTapped, false);
        return isTapped;
    }

    /// <summary>Ends what was going on. Its number tells whoever shows something whether it is still his turn.</summary>
    private int Begin()
    {
        _pointer.IsVisible = _isTapped = false;
        return ++_turn;
    }

    private void Empty()
    {
        Begin();
        IsClearScreen = true;
        _shown.Clear();
        _shown.Opacity = 1;
    }

    /// <summary>It covers all that was shown before.</summary>
    private Element Show(Element next)
    {
        _shown.Children = [next];
        _shown.Opacity = next.Opacity = 1;
        return next;
    }

    private IEnumerator Appear(Element next, float time, bool skippable, Func<float, float> curve, int turn)
    {
        _shown.Add(next);
        for (float passed = 0; passed < time && !(TakeTap() && skippable); passed += Stage.DeltaSeconds)
        {
            next.Opacity = curve(passed / time);
            _shown.Opacity = MathF.Max(_shown.Opacity, next.Opacity); // the village may just have been coming back
            yield return null;
            if (turn != _turn) yield break;
        }
        _shown.Remove(next);
        Show(next);
    }

    private IEnumerator AwaitTap(int turn)
    {
        if (turn != _turn) yield break;

        _isTapped = false; // while it appeared she was not asked
        _pointer.IsVisible = true;
        while (turn == _turn && !_isTapped) yield return null;
        if (turn == _turn) _pointer.IsVisible = false;
    }
}
