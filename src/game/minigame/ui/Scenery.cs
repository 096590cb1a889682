using System.Numerics;

namespace minigame;

/// <summary>
/// Background that fills windows of any shape. Its sides are continued by mirrored copies, and its upper and lower edges are
/// stretched.
/// </summary>
public sealed class Scenery : RoomProp
{
    // Height of the strips that are stretched above and below.
    private const float EdgeHeight = 4;

    // Width of the part on each side that is mirrored. Unique things, such as the moon, are farther inside, so that they don't
    // appear twice.
    private const float SideWidth = 640;

    // Overlap of neighbouring parts, which hides the seams.
    private const float Overlap = 1;

    private static readonly Vector2 s_canvasSize = new(1920, 1080);

    private readonly Rect _bounds;
    private readonly UIPicture _top;
    private readonly UIPicture _bottom;
    private readonly UIPicture _left;
    private readonly UIPicture _right;

    public Scenery(Picture picture) : base(picture)
    {
        _bounds = picture.Bounds;
        // With margins, the parts can be stretched. Without them, they would keep their proportions.
        _top = new UIPicture(picture.Crop(_bounds with { Height = EdgeHeight }), 1);
        _bottom = new UIPicture(picture.Crop(_bounds with { Y = _bounds.Bottom - EdgeHeight, Height = EdgeHeight }), 1);
        _left = new UIPicture(picture.Crop(_bounds with { Width = SideWidth }), 1);
        _right = new UIPicture(picture.Crop(_bounds with { X = _bounds.Right - SideWidth, Width = SideWidth }), 1);
    }

    /// <summary>Creates the background of a kitchen or workshop. Tall windows also show what hangs from its ceiling.</summary>
    public static Scenery CreateRoom(Picture room)
    {
        var scenery = new Scenery(room);
        scenery.Add(new Prop(Stage.Current.Pictures.Get("minigames/poles")));
        return scenery;
    }

    protected override void Paint(in DrawContext context)
    {
        base.Paint(context);
        Vector2 windowSize = Canvas!.Root.Size;
        var window = new Rect((s_canvasSize - windowSize) / 2, windowSize); // the canvas is centered in the window
        FillGap(context, _left, _bounds.X, step: Overlap - SideWidth, gap: _bounds.X - window.X);
        FillGap(context, _right, _bounds.Right, step: SideWidth - Overlap, gap: window.Right - _bounds.Right);

        float gapAbove = _bounds.Y - window.Y, gapBelow = window.Bottom - _bounds.Bottom;
        if (gapAbove > 0) context.Draw(_top, _bounds with { Y = window.Y, Height = gapAbove + Overlap });
        if (gapBelow > 0) context.Draw(_bottom, _bounds with { Y = _bounds.Bottom - Overlap, Height = gapBelow + Overlap });
    }

    /// <summary>Fills the gap beside the picture with copies of its side, every other one mirrored.</summary>
    /// <param name="context">Draws the copies.</param>
    /// <param name="side">The left or right side of the picture.</param>
    /// <param name="edgeX">Edge of the picture at which the gap begins.</param>
    /// <param name="step">Distance from one copy to the next. Negative to the left.</param>
    /// <param name="gap">Width of the gap, or a negative number if there is none.</param>
    private void FillGap(in DrawContext context, UIPicture side, float edgeX, float step, float gap)
    {
        for (int i = 0; i * MathF.Abs(step) < gap; i++)
        {
            // The first copy is the picture's side, mirrored at its edge. The second is the same side, moved by two steps.
            bool isMirrored = i % 2 == 0;
            DrawContext copy = isMirrored ? context.Mirrored(edgeX + i * step / 2) : context.Moved(new Vector2((i + 1) * step, 0));
            Draw(copy, side);
        }
    }
}
