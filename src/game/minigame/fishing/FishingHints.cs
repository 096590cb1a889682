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
    private const int HintCount = 3;

    // How far the dark overlay extends beyond the canvas, to cover windows of any shape.
    private const float OverlayMargin = 1920;

    private static readonly Color s_overlayColor = Color.Hex("#E6BD98");

    private readonly Mask _overlay = new()
    {
        X = -OverlayMargin,
        Y = -OverlayMargin,
        Width = 1920 + 2 * OverlayMargin,
        Height = 1080 + 2 * OverlayMargin,
        IsCutOut = true,
        IsTouchable = false, // the player may try the net meanwhile
        Children = [new Fill(s_overlayColor) { Blend = Blend.Multiply }],
    };
    private readonly HintCard _card;
    private readonly GuidePin _pin;
    private readonly UIPicture _roundShape;
    private readonly UIPicture _boxShape;
    private int _hintNumber;
    private bool _hasRead;

    public FishingHints(UITheme theme, string nextLabel)
    {
        _roundShape = theme.Stage.Pictures.Get("minigames/ui/round");
        _boxShape = theme.Picture("card");
        _card = new HintCard(theme, nextLabel, () => _hasRead = true);
        _pin = new GuidePin(theme) { Anchor = Anchor.TopLeft };
        Width = 1920;
        Height = 1080;
        IsVisible = false;
        Children = [_overlay, _card, _pin];
    }

    /// <summary>Shows a hint until the player has read it. The next one replaces it.</summary>
    /// <param name="text">Text on the card.</param>
    /// <param name="highlightedBounds">Area that isn't darkened.</param>
    /// <param name="cardPosition">Upper left corner of the card.</param>
    /// <param name="pinPosition">Position of the marker, which turns towards the area.</param>
    /// <param name="isRound">Whether the area is round.</param>
    public IEnumerator Show(string text, Rect highlightedBounds, Vector2 cardPosition, Vector2 pinPosition, bool isRound = false)
    {
        _hintNumber++;
        _card.SetText(text, $"{_hintNumber}/{HintCount}");
        _overlay.Shape = isRound ? _roundShape : _boxShape;
        _overlay.ShapeBounds =
            highlightedBounds with { X = highlightedBounds.X + OverlayMargin, Y = highlightedBounds.Y + OverlayMargin };
        _card.Shift = cardPosition;
        _pin.Shift = pinPosition;
        _hasRead = false;
        IsVisible = true;
        _card.PopUp();
        while (!_hasRead)
        {
            _pin.Point(new Vector2(highlightedBounds.Center.X - pinPosition.X, 0), Canvas!.Stage.Now);
            yield return null;
        }
    }

    private sealed class HintCard : Image
    {
        private const float FixedWidth = 640, FixedHeight = 262;
        private const float SideMargin = 56;
        private const float ButtonWidth = 220, ButtonMargin = 52, KeyGap = 16;

        private readonly Label _textLabel;
        private readonly Label _numberLabel;

        public HintCard(UITheme theme, string nextLabel, Action onNext) : base(theme.Picture("panel"))
        {
            _textLabel = new Label("", theme.Style("text") with { Size = 34 })
            {
                X = SideMargin,
                Y = 44,
                MaxWidth = FixedWidth - 2 * SideMargin,
            };
            _numberLabel = new Label("", theme.Style("small")) { Anchor = Anchor.BottomLeft, X = SideMargin, Y = -56 };
            Anchor = Anchor.TopLeft;
            Width = FixedWidth;
            Height = FixedHeight;
            // The card names Enter as its key, because Space lifts the net here.
            var key = new KeyCap(theme, $"{Key.Enter}")
            {
                Anchor = Anchor.BottomRight,
                X = -(ButtonMargin + ButtonWidth + KeyGap),
                Y = -56,
            };
            Children = [_textLabel, _numberLabel, CreateNextButton(theme, nextLabel, onNext), key];
        }

        public void SetText(string text, string number)
        {
            _textLabel.Text = text;
            _numberLabel.Text = number;
        }

        private static TextButton CreateNextButton(UITheme theme, string nextLabel, Action onNext) => new(theme, nextLabel, isMain: true)
        {
            Name = "next",
            Anchor = Anchor.BottomRight,
            X = -ButtonMargin,
            Y = -36,
            Width = ButtonWidth,
            Height = 88,
            Shortcut = Key.Enter,
            TakesFocus = false, // Space must still lift the net
            Clicked = onNext,
        };
    }
}
