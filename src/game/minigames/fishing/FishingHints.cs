using System.Collections;
using System.Numerics;
using actor;
using userInterface;

namespace minigame;

/// <summary>What she is told the first time: a card and a flower that points, while all else lies in the shade.</summary>
internal sealed class FishingHints : Element
{
    private const int Count = 3;

    // The shade reaches over the edges of a window of any shape.
    private const float Rim = 1920;

    private static readonly Color s_shade = Color.Hex("#E6BD98");

    private readonly Mask _shade = new()
    {
        X = -Rim,
        Y = -Rim,
        Width = 1920 + 2 * Rim,
        Height = 1080 + 2 * Rim,
        IsCutOut = true,
        IsTouchable = false, // she may try her net meanwhile
        Children = [new Fill(s_shade) { Blend = Blend.Multiply }],
    };
    private readonly HintCard _card;
    private readonly GuidePin _pin;
    private readonly Piece _roundShape;
    private readonly Piece _boxShape;
    private int _step;
    private bool _hasRead;

    public FishingHints(Kit kit, string next)
    {
        _roundShape = kit.Stage.Pictures.Get("minigames/ui/round");
        _boxShape = kit.Piece("card");
        _card = new HintCard(kit, next, () => _hasRead = true);
        _pin = new GuidePin(kit) { Anchor = Anchor.TopLeft };
        Width = 1920;
        Height = 1080;
        IsVisible = false;
        Children = [_shade, _card, _pin];
    }

    /// <summary>Ends when she has read it. The next one takes its place.</summary>
    /// <param name="text">What it says.</param>
    /// <param name="meant">What stays in the light.</param>
    /// <param name="card">Where the card lies.</param>
    /// <param name="pin">Where the flower stands.</param>
    /// <param name="isRound">Whether what is meant is round.</param>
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
        private const float Wide = 640, High = 262;

        private readonly Label _words;
        private readonly Label _number;

        public HintCard(Kit kit, string next, Action goOn) : base(kit.Piece("panel"))
        {
            _words = new Label("", kit.Text("text") with { Size = 34 }) { X = 56, Y = 44, MaxWidth = Wide - 112 };
            _number = new Label("", kit.Text("small")) { Anchor = Anchor.BottomLeft, X = 56, Y = -56 };
            (Anchor, Width, Height) = (Anchor.TopLeft, Wide, High);
            // Here Space does not mean the same: it works the net.
            var key = new KeyCap(kit, $"{Key.Enter}") { Anchor = Anchor.BottomRight, X = -288, Y = -56 };
            Children = [_words, _number, NextButton(kit, next, goOn), key];
        }

        public void Write(string words, string number) => (_words.Text, _number.Text) = (words, number);

        private static TextButton NextButton(Kit kit, string next, Action goOn) => new(kit, next, isMain: true)
        {
            Name = "next",
            Anchor = Anchor.BottomRight,
            X = -52,
            Y = -36,
            Width = 220,
            Height = 88,
            Shortcut = Key.Enter,
            TakesFocus = false, // whoever tries the arrow keys, too, still works the net with Space
            Clicked = goOn,
        };
    }
}
