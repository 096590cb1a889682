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
    private const float NarrationMaxWidth = 1300;
    private const float TapHintSize = 104;

    // The banner moves to the corner if the player character's face is higher than BannerBottom.
    private const float BannerMargin = 32, BannerBottom = 220;

    // Fade to black before a narration.
    private const float DarkenSeconds = 0.5f;

    private readonly UITheme _theme;

    /// <summary>Takes all taps, so that nothing below reacts during a cutscene.</summary>
    private readonly Button _tapArea;

    /// <summary>What covers the village, with the latest on top. Empty if nothing does.</summary>
    private readonly Element _cover = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly Image _tapHint;
    private bool _isTapped;
    private bool _isTyping;

    // Number of the picture or text that is shown now: see BeginTurn.
    private int _turn;

    public CutsceneScreenImage(UITheme theme)
    {
        _theme = theme;
        _tapArea = new ContinueButton(Tap, () => _isTyping) { Name = "story" };
        _tapHint = CreateTapHint(theme);
        ProgressBar = new Gauge(theme, "experience")
        {
            Name = "loadingProgress",
            Anchor = Anchor.Center,
            Width = 720,
            AnimationSeconds = 0,
            IsVisible = false,
        };
        var content = new Element
        {
            Width = Length.Fill,
            Height = Length.Fill,
            IsTouchable = false,
            Children = [_cover, _tapHint, ProgressBar],
        };
        Order = CanvasOrders.Cutscene;
        TakesFocus = false;
        Children = [_tapArea, content, TaskBanner];
    }

    /// <summary>Returns the position of the player character's face, which the banner must not cover.</summary>
    public Func<Vector2> GetFacePosition { get; init; } = static () => default;

    /// <summary>Whether neither a picture nor a narration is shown. While one is, speakers have no portrait.</summary>
    public bool IsClearScreen { get; private set; } = true;

    /// <summary>Whether the village is completely covered.</summary>
    public bool IsCovered => _cover is { Children.Count: > 0, Opacity: 1 };

    private bool IsBlack => _cover is { Children: [Fill { Opacity: 1 }], Opacity: 1 };

    /// <summary>Progress bar for loading assets. <see cref="CutsceneAssets"/> shows and hides it.</summary>
    public Gauge ProgressBar { get; }

    /// <summary>The banner with the player's task, hidden if there is none.</summary>
    public Element TaskBanner { get; } = new() { Y = BannerMargin, IsTouchable = false };

    /// <summary>Lets taps through to the village, while the player has a task there.</summary>
    public bool LetsTapsThrough { set => _tapArea.IsVisible = !value; }

    /// <summary>Shows the layer when a cutscene begins.</summary>
    /// <param name="alpha">Opacity of the black over the village, from 0 to 1.</param>
    public void Activate(float alpha)
    {
        ClearCover();
        SetBannerText("");
        if (alpha > 0) _cover.Add(CreateBlack()).Opacity = alpha;
        LetsTapsThrough = false;
        Object.IsActive = true;
    }

    /// <summary>Hides the layer when the cutscene has ended.</summary>
    public void Deactivate()
    {
        ClearCover();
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

        int turn = BeginTurn();
        IsClearScreen = false;
        Element picture = sprite is null ? CreateBlack() : new FullPicture(sprite, firstView);
        yield return FadeIn(picture, time, skippable, curve ?? Ease.InOut, turn);
        if (waitClick) yield return AwaitTap(turn);
    }

    /// <summary>Fades to black between two cutscenes. Takes no time if the screen is black already.</summary>
    public IEnumerator Darken() => SetBlack(IsBlack ? 0 : 1);

    public IEnumerator SetBlack(float time, bool waitClick = false)
    {
        int turn = BeginTurn();
        IsClearScreen = true;
        yield return FadeIn(CreateBlack(), time, skippable: false, Ease.InOut, turn);
        if (waitClick) yield return AwaitTap(turn);
    }

    /// <summary>Fades back to the village.</summary>
    public IEnumerator ClearScreen(float time)
    {
        int turn = BeginTurn();
        IsClearScreen = true;
        float from = _cover.Opacity;
        for (float passed = 0; passed < time; passed += Stage.DeltaSeconds)
        {
            _cover.Opacity = from * (1 - passed / time);
            yield return null;
            if (turn != _turn) yield break;
        }
        ClearCover();
    }

    /// <summary>Types a text on a black screen. The first tap completes it, the second one goes on.</summary>
    public IEnumerator SetNarration(string text, float secondsPerCharacter)
    {
        int turn = BeginTurn();
        IsClearScreen = false;
        var label = new Label(text, _theme.Style("greeting"))
        {
            Name = "narration",
            Anchor = Anchor.Center,
            TextAlign = TextAlign.Center,
            MaxWidth = NarrationMaxWidth,
            VisibleCharacters = 0,
        };
        if (!IsBlack) yield return FadeIn(CreateBlack(), DarkenSeconds, skippable: false, Ease.InOut, turn);
        if (turn != _turn) yield break;

        Show(CreateBlack()).Add(label);
        _isTyping = true;
        for (float passed = 0; label.VisibleCharacters < label.CharacterCount && !ConsumeTap(); passed += Stage.DeltaSeconds)
        {
            label.VisibleCharacters = secondsPerCharacter > 0 ? (int)(passed / secondsPerCharacter) : label.CharacterCount;
            yield return null;
            if (turn != _turn) yield break;
        }
        label.VisibleCharacters = int.MaxValue;
        _isTyping = false;
        yield return AwaitTap(turn);
        if (turn == _turn) label.Text = "";
    }

    /// <summary>Plays the animation of <see cref="FallingPictures"/> on a black screen.</summary>
    public IEnumerator SetFallingPictures(Picture picture, Picture last, float seconds)
    {
        int turn = BeginTurn();
        IsClearScreen = true;
        var pictures = new FallingPictures(picture, last, Stage.CosmeticRandom);
        Show(CreateBlack()).Add(pictures);
        for (float passed = 0; passed < seconds; passed += Stage.DeltaSeconds)
        {
            pictures.Show(passed, seconds);
            yield return null;
            if (turn != _turn) yield break;
        }
        Show(CreateBlack());
    }

    /// <summary>
    /// Shows a banner with the player's task, where it doesn't cover the player character's face. An empty text hides it.
    /// </summary>
    public void SetBannerText(string text)
    {
        TaskBanner.IsVisible = !string.IsNullOrWhiteSpace(text);
        TaskBanner.Clear();
        if (!TaskBanner.IsVisible) return;

        TaskBanner.Add(new Banner(_theme, _theme.Icon("quest").Picture, text) { Name = "task" });
        bool isFaceBelow = Stage.Canvases.WorldToCanvas(GetFacePosition()).Y > BannerBottom;
        TaskBanner.Anchor = isFaceBelow ? Anchor.Top : Anchor.TopRight;
        TaskBanner.X = isFaceBelow ? 0 : -BannerMargin;
    }

    /// <summary>Symbol that asks the player to tap.</summary>
    private static Image CreateTapHint(UITheme theme) => new(theme.Picture("button-round"))
    {
        Name = "tapHint",
        Anchor = Anchor.BottomRight,
        X = -48,
        Y = -40,
        Width = TapHintSize,
        Height = TapHintSize,
        Align = Anchor.Center,
        Children = [new TapHint(theme)],
    };

    private static Fill CreateBlack() => new(Color.Black);

    private void Tap() => _isTapped = true;

    private bool ConsumeTap()
    {
        bool wasTapped = _isTapped;
        _isTapped = false;
        return wasTapped;
    }

    /// <summary>
    /// Cancels what is being shown, and returns the number of the new turn. A coroutine ends when its number is no longer
    /// <see cref="_turn"/>.
    /// </summary>
    private int BeginTurn()
    {
        _tapHint.IsVisible = false;
        _isTapped = false;
        _isTyping = false;
        return ++_turn;
    }

    private void ClearCover()
    {
        BeginTurn();
        IsClearScreen = true;
        _cover.Clear();
        _cover.Opacity = 1;
    }

    /// <summary>Replaces all that was shown before.</summary>
    private Element Show(Element next)
    {
        _cover.Children = [next];
        _cover.Opacity = next.Opacity = 1;
        return next;
    }

    private IEnumerator FadeIn(Element next, float time, bool skippable, Func<float, float> curve, int turn)
    {
        _cover.Add(next);
        for (float passed = 0; passed < time && !(ConsumeTap() && skippable); passed += Stage.DeltaSeconds)
        {
            next.Opacity = curve(passed / time);
            _cover.Opacity = MathF.Max(_cover.Opacity, next.Opacity); // the village may be fading in
            yield return null;
            if (turn != _turn) yield break;
        }
        _cover.Remove(next);
        Show(next);
    }

    private IEnumerator AwaitTap(int turn)
    {
        if (turn != _turn) yield break;

        _isTapped = false; // drops taps from before the hint
        _tapHint.IsVisible = true;
        while (turn == _turn && !_isTapped) yield return null;
        if (turn == _turn) _tapHint.IsVisible = false;
    }
}
