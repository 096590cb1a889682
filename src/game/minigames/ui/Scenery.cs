using System.Numerics;

namespace minigame;

/// <summary>A picture as large as the screen. In a window of another shape it goes on as it looks at its edges.</summary>
public sealed class Scenery : Prop
{
    // Enough to be drawn at every size.
    private const float Edge = 4;

    private readonly Piece _left;
    private readonly Piece _right;
    private readonly Piece _top;
    private readonly Piece _bottom;

    public Scenery(Picture picture) : base(picture)
    {
        Rect all = picture.Bounds;
        Piece Part(Rect part) => new(picture.Part(part), new Edges(1, 1, 1, 1));
        _left = Part(all with { Width = Edge });
        _right = Part(all with { X = all.Right - Edge, Width = Edge });
        _top = Part(all with { Height = Edge });
        _bottom = Part(all with { Y = all.Bottom - Edge, Height = Edge });
    }

    protected override void Paint(in Brush brush)
    {
        Rect all = Piece!.Picture.Bounds;
        Vector2 room = (Canvas!.Root.Size - all.Size) / 2;
        if (room.X > 0)
        {
            brush.Draw(_left, all with { X = all.X - room.X, Width = room.X + 1 });
            brush.Draw(_right, all with { X = all.Right - 1, Width = room.X + 1 });
        }
        if (room.Y > 0)
        {
            brush.Draw(_top, all with { Y = all.Y - room.Y, Height = room.Y + 1 });
            brush.Draw(_bottom, all with { Y = all.Bottom - 1, Height = room.Y + 1 });
        }
        base.Paint(brush);
    }
}
