using System.Collections;
using System.Numerics;
using actor;
using userInterface;

namespace minigame;

/// <summary>
/// Hints in the first fishing game: a card explains one element at a time, a marker points at it, and all else is darkened.
/// </summary>
internal sealed class FishingHints : Element
{
    private const int Count = 3;

    // How far the dark overlay extends beyond the canvas, to cover windows of any shape.
    private const float Rim = 1920;

    private static readonly Color s_shade = Color.Hex("#E6BD98");

    private readonly Mask _shade = new()
    {
        X = -Rim,
        Y = -Rim,
        Width = 1920 + 2 * Rim,
        Height = 1080 + 2 * Rim,
        IsCutOut = true,
        IsTouchable = false, // the player may try the net meanwhile
        Children = [new Fill(s_shade) { Blend = Blend.Multiply }],
    };
    private readonly HintCard _card;
    private readonly GuidePin _pin;
    private readonly UIPicture _roundShape;
    private readonly UIPicture _boxShape;
    private int _step;
    private bool _hasRead;

    public FishingHints(UITheme theme, string next)
    {
        _roundShape = theme.Stage.Pictures.Get("minigames/ui/round");
        _boxShape = theme.Picture("card");
        _card = new HintCard(theme, next, () => _hasRead = true);
        _pin = new GuidePin(theme) { Anchor = Anchor.TopLeft };
        Width = 1920;
        Height = 1080;
        IsVisible = false;
        Children = [_shade, _card, _pin];
    }

    /// <summary>Shows a hint until the player has read it. The next one replaces it.</summary>
    /// <param name="text">Text on the card.</param>
    /// <param name="meant">Area that isn't darkened.</param>
    /// <param name="card">Position of the card.</param>
    /// <param name="pin">Position of the marker.</param>
    /// <param name="isRound">Whether the area is round.</param>
    public IEnumerator Show(string text, Rect meant, Vector2 card, Vector2 pin, bool isRound = false)
    {
        _step++;
        _card.Write(text, $"{_step}/{Count}");
        (_shade.Shape, _shade.ShapePlace) = (isRound ? _roundShape : _boxShape, meant with { X = meant.X + Rim, Y = meant.Y + Rim });
        (_card.Shift, _pin.Shift) = (card, pin);
        (_hasRead, IsVisible) = (false, true);
        _card.PopUp();
        while (!_hasRead)
        {
            _pin.Point(new Vector2(meant.Middle.X - pin.X, 0), Canvas!.Stage.Now);
            yield return null;
        }
    }

    private sealed class HintCard : Image
    {
        private const float FixedWidth = 640, FixedHeight = 262;

        private readonly Label _words;
        private readonly Label _number;

        public HintCard(UITheme theme, string next, Action goOn) : base(theme.Picture("panel"))
        {
            _words = new Label("", theme.Text("text") with { Size = 34 }) { X = 56, Y = 44, MaxWidth = FixedWidth - 112 };
            _number = new Label("", theme.Text("small")) { Anchor = Anchor.BottomLeft, X = 56, Y = -56 };
            (Anchor, Width, Height) = (Anchor.TopLeft, FixedWidth, FixedHeight);
            // The card names Enter as its key, because Space lifts the net here.
            var key = new KeyCap(theme, $"{Key.Enter}") { Anchor = Anchor.BottomRight, X = -288, Y = -56 };
            Children = [_words, _number, NextButton(theme, next, goOn), key];
        }

        public void Write(string words, string number) => (_words.Text, _number.Text) = (words, number);

        private static TextButton NextButton(UITheme theme, string next, Action goOn) => new(theme, next, isMain: true)
        {
            Name = "next",
            Anchor = Anchor.BottomRight,
            X = -52,
            Y = -36,
            Width = 220,
            Height = 88,
            Shortcut = Key.Enter,
            TakesFocus = false, // Space must still lift the net
            Clicked = goOn,
        };
    }
}
