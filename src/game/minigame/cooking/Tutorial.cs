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
    private const float ButtonMiddle = 124;

    private readonly (GuidePin Pin, Vector2 Way)[] _pins;

    /// <param name="theme">The UI theme.</param>
    /// <param name="words">Text on the card.</param>
    /// <param name="card">Position of the card.</param>
    /// <param name="hobs">The pans. One marker points at the perfect zone of each, one at its button.</param>
    public Tutorial(UITheme theme, string words, Vector2 card, IReadOnlyList<Hob> hobs)
    {
        (GuidePin, Vector2) Pin(Vector2 goal, float up) =>
            (new GuidePin(theme) { Anchor = Anchor.TopLeft, X = goal.X, Y = goal.Y + PinDistance * up }, new Vector2(0, up));
        _pins =
        [
            .. hobs.Select(hob => Pin(hob.Board.Goal, up: 1)),
            .. hobs.Select(hob => Pin(new Vector2(hob.Button.X + ButtonMiddle, hob.Button.Y), up: -1)),
        ];
        (Width, Height, IsTouchable) = (1920, 1080, false);
        Children =
        [
            .. _pins.Select(static pin => pin.Pin),
            new Panel(theme)
            {
                X = card.X,
                Y = card.Y,
                Width = CardWidth,
                Children = [new Label(words, theme.Text("text") with { Size = 34 })],
            },
        ];
    }

    /// <summary>
    /// Darkens the kitchen below the boards and buttons. It is larger than the canvas, to cover windows of any shape.
    /// </summary>
    public Fill Shade { get; } = new(Color.Hex("#E6BD98"))
    {
        Anchor = Anchor.Middle,
        Width = 4 * 1920,
        Height = 4 * 1080,
        Blend = Blend.Multiply,
        IsTouchable = false,
    };

    public void End() => IsVisible = Shade.IsVisible = false;

    protected override void Paint(in DrawContext context)
    {
        foreach ((GuidePin pin, Vector2 way) in _pins) pin.Point(way, context.Now);
    }
}
