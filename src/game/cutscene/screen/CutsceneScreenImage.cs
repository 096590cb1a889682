using System.Collections;
using System.Numerics;
using userInterface;

namespace cutscene;

/// <summary>
/// Full-screen layer over the village during a cutscene. Shows black, a picture or a narration, and a banner with the player's
/// task. Showing something ends the coroutine of what was shown before.
/// </summary>
public sealed class CutsceneScreenImage : Canvas
{
    private const float WidestNarration = 1300;
    private const float PointerSide = 104;

    // The banner moves to the corner if the player character's face is higher than BannerFoot.
    private const float BannerY = 32, BannerFoot = 220;

    // Fade to black before a narration.
    private const float DarkenSeconds = 0.5f;

    private readonly UITheme _theme;

    /// <summary>Takes all taps, so that nothing below reacts during a cutscene.</summary>
    private readonly Button _listener;

    /// <summary>What covers the village, with the latest on top. Empty if nothing does.</summary>
    private readonly Element _shown = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly Image _pointer;
    private bool _isTapped;
    private bool _isWriting;
    private int _turn;

    public CutsceneScreenImage(UITheme theme)
    {
        _theme = theme;
        _listener = new ContinueButton(Tap, () => _isWriting) { Name = "story" };
        _pointer = Pointer(theme);
        Bar = new Gauge(theme, "experience")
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

    /// <summary>Returns the position of the player character's face, which the banner must not cover.</summary>
    public Func<Vector2> Face { get; init; } = static () => default;

    /// <summary>Whether neither a picture nor a narration is shown. While one is, speakers have no portrait.</summary>
    public bool IsClearScreen { get; private set; } = true;

    /// <summary>Whether the village is completely covered.</summary>
    public bool IsCovered => _shown is { Children.Count: > 0, Opacity: 1 };

    private bool IsBlack => _shown is { Children: [Fill { Opacity: 1 }], Opacity: 1 };

    /// <summary>Progress bar for loading assets. <see cref="CutsceneAssets"/> shows and hides it.</summary>
    public Gauge Bar { get; }

    /// <summary>The banner with the player's task, hidden if there is none.</summary>
    public Element Task { get; } = new() { Y = BannerY, IsTouchable = false };

    /// <summary>Lets taps through to the village, while the player has a task there.</summary>
    public bool LetsHerPlay { set => _listener.IsVisible = !value; }

    /// <summary>Shows the layer when a cutscene begins: black, or with 0 the village.</summary>
    public void Activate(float alpha)
    {
        Empty();
        SetBannerText("");
        if (alpha > 0) _shown.Add(Black()).Opacity = alpha;
        LetsHerPlay = false;
        Object.IsActive = true;
    }

    /// <summary>Hides the layer when the cutscene has ended.</summary>
    public void Deactivate()
    {
        Empty();
        Object.IsActive = false;
    }

    /// <summary>Shows a full-screen picture.</summary>
    /// <param name="sprite">The picture, or null for black.</param>
    /// <param name="time">Fade-in time in seconds.</param>
    /// <param name="waitClick">Whether to wait for a tap.</param>
    /// <param name="skippable">Whether a tap skips the fade-in.</param>
    /// <param name="curve">Easing of the fade-in, or null for the default.</param>
    /// <param name="firstView">The part that is shown first, before zooming out. Null shows the whole picture.</param>
    public IEnumerator SetImage(
        UIPicture? sprite, float time, bool waitClick = true, bool skippable = false, Func<float, float>? curve = null,
        Rect? firstView = null)
    {
        if (sprite is not null) yield return Stage.Pictures.Prepare([sprite.Picture], pixelsPerUnit: 1);

        int turn = Begin();
        IsClearScreen = false;
        Element picture = sprite is null ? Black() : new FullPicture(sprite, firstView);
        yield return Appear(picture, time, skippable, curve ?? Ease.InOut, turn);
        if (waitClick) yield return AwaitTap(turn);
    }

    /// <summary>Fades to black between two cutscenes. Takes no time if the screen is black already.</summary>
    public IEnumerator Darken() => SetBlack(IsBlack ? 0 : 1);

    public IEnumerator SetBlack(float time, bool waitClick = false)
    {
        int turn = Begin();
        IsClearScreen = true;
        yield return Appear(Black(), time, skippable: false, Ease.InOut, turn);
        if (waitClick) yield return AwaitTap(turn);
    }

    /// <summary>Fades back to the village.</summary>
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

    /// <summary>Types a text on a black screen. The first tap completes it, the second one goes on.</summary>
    public IEnumerator SetNarration(string text, float secondsPerLetter)
    {
        int turn = Begin();
        IsClearScreen = false;
        var words = new Label(text, _theme.Text("greeting"))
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
        _isWriting = true;
        for (float passed = 0; words.ShownLetters < words.LetterCount && !TakeTap(); passed += Stage.DeltaSeconds)
        {
            words.ShownLetters = secondsPerLetter > 0 ? (int)(passed / secondsPerLetter) : words.LetterCount;
            yield return null;
            if (turn != _turn) yield break;
        }
        words.ShownLetters = int.MaxValue;
        _isWriting = false;
        yield return AwaitTap(turn);
        if (turn == _turn) words.Text = "";
    }

    /// <summary>Plays the animation of <see cref="TumblingThings"/> on a black screen.</summary>
    public IEnumerator SetTumbling(Picture picture, Picture last, float seconds)
    {
        int turn = Begin();
        IsClearScreen = true;
        var things = new TumblingThings(picture, last, Stage.Random);
        Show(Black()).Add(things);
        for (float passed = 0; passed < seconds; passed += Stage.DeltaSeconds)
        {
            things.Show(passed, seconds);
            yield return null;
            if (turn != _turn) yield break;
        }
        Show(Black());
    }

    /// <summary>Shows a banner with the player's task, beside the player character's face. An empty text hides it.</summary>
    public void SetBannerText(string text)
    {
        Task.Children = string.IsNullOrWhiteSpace(text) ? [] : [new Banner(_theme, _theme.Icon("quest").Picture, text) { Name = "task" }];
        Task.IsVisible = Task.Children.Count > 0;
        if (!Task.IsVisible) return;

        Vector2 face = Stage.Canvases.WorldToCanvas(Face());
        (Task.Anchor, Task.X) = face.Y > BannerFoot ? (Anchor.Top, 0) : (Anchor.TopRight, -BannerY);
    }

    /// <summary>Symbol that asks the player to tap.</summary>
    private static Image Pointer(UITheme theme) => new(theme.Picture("button-round"))
    {
        Name = "tapToGoOn",
        Anchor = Anchor.BottomRight,
        X = -48,
        Y = -40,
        Width = PointerSide,
        Height = PointerSide,
        Align = Anchor.Middle,
        Children = [new TapHint(theme)],
    };

    private static Fill Black() => new(Color.Black);

    private void Tap() => _isTapped = true;

    private bool TakeTap()
    {
        (bool isTapped, _isTapped) = (_isTapped, false);
        return isTapped;
    }

    /// <summary>
    /// Cancels what is being shown, and returns the number of the new turn. A coroutine ends when its number is no longer
    /// <see cref="_turn"/>.
    /// </summary>
    private int Begin()
    {
        _pointer.IsVisible = _isTapped = _isWriting = false;
        return ++_turn;
    }

    private void Empty()
    {
        Begin();
        IsClearScreen = true;
        _shown.Clear();
        _shown.Opacity = 1;
    }

    /// <summary>Replaces all that was shown before.</summary>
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
            _shown.Opacity = MathF.Max(_shown.Opacity, next.Opacity); // the village may be fading in
            yield return null;
            if (turn != _turn) yield break;
        }
        _shown.Remove(next);
        Show(next);
    }

    private IEnumerator AwaitTap(int turn)
    {
        if (turn != _turn) yield break;

        _isTapped = false; // drops taps from before the pointer
        _pointer.IsVisible = true;
        while (turn == _turn && !_isTapped) yield return null;
        if (turn == _turn) _pointer.IsVisible = false;
    }
}
