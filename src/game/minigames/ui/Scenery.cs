using System.Numerics;

namespace minigame;

/// <summary>
/// A picture as large as the screen, or wider: then a wide window shows more of it. Beside it its sides go on as in a mirror,
/// forth and back; above and below it goes on as it looks at its edges.
/// </summary>
public sealed class Scenery : RoomProp
{
    // Enough to be drawn at every size.
    private const float Edge = 4;

    // So much of each side is mirrored. What there is only once lies further in: no second moon rises in the widest window.
    private const float Side = 640;

    // Neighbours lie over each other by so much: no seam is seen.
    private const float Overlap = 1;

    private static readonly Vector2 s_screen = new(1920, 1080);

    private readonly Rect _bounds;
    private readonly Piece _top;
    private readonly Piece _bottom;
    private readonly Piece _left;
    private readonly Piece _right;

    public Scenery(Picture picture) : base(picture)
    {
        _bounds = picture.Bounds;
        _top = new Piece(picture.Part(_bounds with { Height = Edge }), 1);
        _bottom = new Piece(picture.Part(_bounds with { Y = _bounds.Bottom - Edge, Height = Edge }), 1);
        _left = new Piece(picture.Part(_bounds with { Width = Side }), 1);
        _right = new Piece(picture.Part(_bounds with { X = _bounds.Right - Side, Width = Side }), 1);
    }

    /// <summary>A kitchen or a workshop. In a high window there is more to be seen of it: what hangs from its ceiling.</summary>
    public static Scenery Room(Picture room)
    {
        var scenery = new Scenery(room);
        scenery.Add(new Prop(Stage.Current.Pictures.Get("minigames/poles")));
        return scenery;
    }

    protected override void Paint(in Brush brush)
    {
        base.Paint(brush);
        Vector2 window = Canvas!.Root.Size, corner = (s_screen - window) / 2;
        float above = _bounds.Y - corner.Y, below = corner.Y + window.Y - _bounds.Bottom;
        GoOn(brush, _left, _bounds.X, Overlap - Side, _bounds.X - corner.X);
        GoOn(brush, _right, _bounds.Right, Side - Overlap, corner.X + window.X - _bounds.Right);
        if (above > 0) brush.Draw(_top, _bounds with { Y = corner.Y, Height = above + 1 });
        if (below > 0) brush.Draw(_bottom, _bounds with { Y = _bounds.Bottom - 1, Height = below + 1 });
    }

    /// <summary>Lays a side beside its edge, in steps of its width, until the gap to the window's edge is filled.</summary>
    private void GoOn(in Brush brush, Piece side, float edge, float step, float gap)
    {
        for (int i = 0; i * MathF.Abs(step) < gap; i++)
        {
            bool isMirrored = i % 2 == 0;
            Draw(isMirrored ? brush.Mirrored(edge + i * step / 2) : brush.Moved(new Vector2((i + 1) * step, 0)), side);
        }
    }
}
