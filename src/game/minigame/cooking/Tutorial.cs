using System.Numerics;
using actor;
using userInterface;

namespace minigame;

/// <summary>Tutorial of the cooking game: a card with text, and markers that point at the boards and buttons.</summary>
internal sealed class Tutorial : Element
{
    private const float CardWidth = 500;
    private const float PinDistance = 64;

    // Distance from the left edge of a button to its center.
    private const float ButtonCenterX = 124;

    private readonly (GuidePin Pin, Vector2 Direction)[] _pins;

    /// <summary>Creates the tutorial. For each pan, one marker points at its perfect zone, and one at its button.</summary>
    public Tutorial(UITheme theme, string text, Vector2 cardPosition, IReadOnlyList<PanControls> panControls)
    {
        _pins =
        [
            .. panControls.Select(controls => CreatePin(controls.Board.PerfectZonePosition, isBelow: true)),
            .. panControls.Select(static controls => controls.Button)
                .Select(button => CreatePin(new Vector2(button.X + ButtonCenterX, button.Y), isBelow: false)),
        ];
        Width = 1920;
        Height = 1080;
        IsTouchable = false;
        Children =
        [
            .. _pins.Select(static pin => pin.Pin),
            new PaperWindow(theme)
            {
                X = cardPosition.X,
                Y = cardPosition.Y,
                Width = CardWidth,
                Children = [new Label(text, theme.Style("text") with { Size = 34 })],
            },
        ];

        (GuidePin, Vector2) CreatePin(Vector2 target, bool isBelow)
        {
            float side = isBelow ? 1 : -1;
            var pin = new GuidePin(theme) { Anchor = Anchor.TopLeft, X = target.X, Y = target.Y + PinDistance * side };
            return (pin, new Vector2(0, side));
        }
    }

    /// <summary>
    /// Darkens the kitchen below the boards and buttons. It is larger than the canvas, to cover windows of any shape.
    /// </summary>
    public Fill Overlay { get; } = new(Color.Hex("#E6BD98"))
    {
        Anchor = Anchor.Center,
        Width = 4 * 1920,
        Height = 4 * 1080,
        Blend = Blend.Multiply,
        IsTouchable = false,
    };

    public void Hide() => IsVisible = Overlay.IsVisible = false;

    protected override void Paint(in DrawContext context)
    {
        foreach ((GuidePin pin, Vector2 direction) in _pins) pin.Point(direction, context.Now);
    }
}
