using System.Numerics;

namespace minigame;

/// <summary>
/// A picture as large as the screen, or wider: then a wide window shows more of it. Beside it its mirror image goes on; above and
/// below it goes on as it looks at its edges.
/// </summary>
public sealed class Scenery : RoomProp
{
    // Enough to be drawn at every size.
    private const float Edge = 4;

    // It lies over the picture by so much: no seam is seen.
    private const float Overlap = 0.5f;

    private static readonly Vector2 s_screen = new(1920, 1080);

    private readonly Rect _bounds;
    private readonly Piece _top;
    private readonly Piece _bottom;

    public Scenery(Picture picture) : base(picture)
    {
        _bounds = picture.Bounds;
        _top = new Piece(picture.Part(_bounds with { Height = Edge }), 1);
        _bottom = new Piece(picture.Part(_bounds with { Y = _bounds.Bottom - Edge, Height = Edge }), 1);
    }

    protected override void Paint(in Brush brush)
    {
        base.Paint(brush);
        Vector2 window = Canvas!.Root.Size, corner = (s_screen - window) / 2;
        float above = _bounds.Y - corner.Y, below = corner.Y + window.Y - _bounds.Bottom;
        if (corner.X < _bounds.X) Draw(brush.Mirrored(_bounds.X + Overlap), Piece);
        if (corner.X + window.X > _bounds.Right) Draw(brush.Mirrored(_bounds.Right - Overlap), Piece);
        if (above > 0) brush.Draw(_top, _bounds with { Y = corner.Y, Height = above + 1 });
        if (below > 0) brush.Draw(_bottom, _bounds with { Y = _bounds.Bottom - 1, Height = below + 1 });
    }
}
