using System.Numerics;

namespace engine;

/// <summary>
/// A sheet over the whole window on which a screen is laid out. It is drawn for 1920 x 1080 and scales with the window:
/// a wider one gives more width, a narrower one more height, so nothing is ever cut off. It is seen while it runs.
/// A view puts its screen together in one expression:
/// <code>
/// panel.Add(new Canvas { Children = [new Column { Anchor = Anchor.Middle, Spacing = 24, Children = [title, buy, close] }] });
/// </code>
/// </summary>
public class Canvas : Component
{
    private protected static readonly Vector2 Design = new(1920, 1080);

    public Canvas() => Root.StandOn(this);

    /// <summary>Higher ones lie above. Of two equals the one that was switched on last does.</summary>
    public int Order { get; init; }

    /// <summary>Whether Tab and the arrows move between its buttons. Not over the running game, where the arrows walk.</summary>
    public bool TakesFocus { get; init; } = true;

    /// <summary>Fills the window and holds all that is on the canvas.</summary>
    public Element Root { get; } = new() { Width = Length.Fill, Height = Length.Fill };

    public IReadOnlyList<Element> Children { get => Root.Children; set => Root.Children = value; }

    /// <summary>Turns units of the canvas into pixels of the window.</summary>
    public Matrix3x2 ToWindow { get; private protected set; } = Matrix3x2.Identity;
    public float PixelsPerUnit => ToWindow.M22;

    /// <summary>Since when it is seen.</summary>
    internal double OpenedAt { get; set; }

    protected override void OnEnable() => Stage.Canvases.Show(this);
    protected override void OnDisable() => Stage.Canvases.Hide(this);

    internal static float ScaleFor(Vector2 window) => MathF.Min(window.X / Design.X, window.Y / Design.Y);

    /// <summary>Whether another canvas lies below this one, or came earlier at the same height.</summary>
    internal bool IsAbove(Canvas other) => this is WorldCanvas == other is WorldCanvas ? Order >= other.Order : other is WorldCanvas;

    internal virtual void LayOut(Vector2 window)
    {
        float scale = ScaleFor(window);
        ToWindow = Matrix3x2.CreateScale(scale);
        Root.FitInto(new Rect(Vector2.Zero, window / scale));
    }

    internal virtual void Draw(Frame frame) => Draw(frame.Screen);

    internal Element? FindAt(Vector2 pixels, bool orNear) => Root.FindAt((pixels - ToWindow.Translation) / PixelsPerUnit, orNear);

    private protected void Draw(DrawList list) => Root.Draw(new Brush(list, ToWindow, PixelsPerUnit, Stage.Now));
}
