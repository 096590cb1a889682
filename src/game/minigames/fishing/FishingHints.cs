using System.Collections;
using System.Numerics;
using actor;
using userInterface;

namespace minigame;

/// <summary>What she is told the first time: a card and a flower that points, while all else lies in the shade.</summary>
internal sealed class FishingHints : Element
{
    private const int Count = 3;
    private const float CardWidth = 640, CardHeight = 262;

    private static readonly Color s_shade = Color.Hex("#E6BD98");

    private readonly Mask _shade;
    private readonly Label _words;
    private readonly Label _number;
    private readonly Image _card;
    private readonly GuidePin _pin;
    private readonly Piece _roundShape;
    private readonly Piece _boxShape;
    private int _step;
    private bool _hasRead;

    public FishingHints(Kit kit, string next)
    {
        _roundShape = kit.Stage.Pictures.Get("minigames/ui/round");
        _boxShape = kit.Piece("card");
        _words = new Label("", kit.Text("text") with { Size = 34 }) { X = 56, Y = 44, MaxWidth = CardWidth - 112 };
        _number = new Label("", kit.Text("small")) { Anchor = Anchor.BottomLeft, X = 56, Y = -56 };
        _card = new Image(kit.Piece("panel"))
        {
            Anchor = Anchor.TopLeft,
            Width = CardWidth,
            Height = CardHeight,
            Children =
            [
                _words,
                _number,
                new TextButton(kit, next, isMain: true)
                {
                    Name = "next",
                    Anchor = Anchor.BottomRight,
                    X = -52,
                    Y = -36,
                    Width = 220,
                    Height = 88,
                    Shortcut = Key.Enter,
                    Clicked = () => _hasRead = true,
                },
            ],
        };
        _shade = new Mask { Width = Length.Fill, Height = Length.Fill, IsCutOut = true, Children = [new Fill(s_shade) { Blend = Blend.Multiply }] };
        _pin = new GuidePin(kit) { Anchor = Anchor.TopLeft };
        Width = Height = Length.Fill;
        IsVisible = false;
        Children = [_shade, _card, _pin];
    }

    /// <summary>Ends when she has read it.</summary>
    /// <param name="text">What it says.</param>
    /// <param name="meant">What stays in the light.</param>
    /// <param name="card">Where the card lies.</param>
    /// <param name="pin">Where the flower stands.</param>
    /// <param name="isRound">Whether what is meant is round.</param>
    public IEnumerator Show(string text, Rect meant, Vector2 card, Vector2 pin, bool isRound = false)
    {
        _step++;
        (_words.Text, _number.Text) = (text, $"{_step}/{Count}");
        (_shade.Shape, _shade.ShapePlace) = (isRound ? _roundShape : _boxShape, meant);
        (_card.Shift, _pin.Shift) = (card, pin);
        (_hasRead, IsVisible) = (false, true);
        _card.PopUp();
        while (!_hasRead)
        {
            _pin.Point(new Vector2(meant.Middle.X - pin.X, 0), Canvas!.Stage.Now);
            yield return null;
        }
        IsVisible = false;
    }
}
