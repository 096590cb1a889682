using System.Numerics;

namespace engine;

/// <summary>
/// A screen of the user interface, visible while it is enabled. It is laid out for 1920 x 1080 units and scales with the window:
/// a wider window adds width, a narrower one adds height, so that nothing is cut off. A view usually creates all its elements
/// in one expression:
/// <code>
/// panel.Add(new Canvas { Children = [new Column { Anchor = Anchor.Center, Spacing = 24, Children = [title, buy, close] }] });
/// </code>
/// </summary>
public class Canvas : Component
{
    private protected static readonly Vector2 DesignSize = new(1920, 1080);

    public Canvas() => Root.AttachTo(this);

    /// <summary>Canvases with a higher order are drawn on top. Of two equal ones, the one that was enabled last is on top.</summary>
    public int Order { get; init; }

    /// <summary>
    /// Whether Tab and the arrow keys move between the buttons, while the game below has to wait: see
    /// <see cref="Canvases.HasOpenScreen"/>. False over the running game, where the arrow keys walk.
    /// </summary>
    public bool TakesFocus { get; init; } = true;

    /// <summary>Fills the window and contains all elements of the canvas.</summary>
    public Element Root { get; } = new() { Width = Length.Fill, Height = Length.Fill };

    public IReadOnlyList<Element> Children { get => Root.Children; set => Root.Children = value; }

    /// <summary>Transform from canvas units to window pixels.</summary>
    public Matrix3x2 ToWindow { get; private protected set; } = Matrix3x2.Identity;
    public float PixelsPerUnit => ToWindow.M22;

    /// <summary>Time at which the canvas was shown.</summary>
    internal double OpenedAt { get; set; }

    protected override void OnEnable() => Stage.Canvases.Show(this);
    protected override void OnDisable() => Stage.Canvases.Hide(this);

    internal static float ScaleFor(Vector2 windowSize) => MathF.Min(windowSize.X / DesignSize.X, windowSize.Y / DesignSize.Y);

    /// <summary>
    /// Whether this canvas is drawn on top of another one that was shown before it. Canvases in the world are always below the others.
    /// </summary>
    internal bool IsAbove(Canvas other)
    {
        bool isInWorld = this is WorldCanvas, isOtherInWorld = other is WorldCanvas;
        return isInWorld == isOtherInWorld ? Order >= other.Order : isOtherInWorld;
    }

    internal virtual void LayOut(Vector2 windowSize)
    {
        float scale = ScaleFor(windowSize);
        ToWindow = Matrix3x2.CreateScale(scale);
        Root.ArrangeWithin(new Rect(Vector2.Zero, windowSize / scale));
    }

    internal virtual void Draw(Frame frame) => Draw(frame.Screen);

    internal Element? FindAt(Vector2 pixels, bool includeNear) => Root.FindAt((pixels - ToWindow.Translation) / PixelsPerUnit, includeNear);

    private protected void Draw(DrawList list) => Root.Draw(new DrawContext(list, ToWindow, PixelsPerUnit, Stage.Now));
}
