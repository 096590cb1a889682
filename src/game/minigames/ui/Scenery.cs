using System.Numerics;

namespace minigame;

/// <summary>A picture as large as the screen. In a window of another shape it goes on as it looks at its edges.</summary>
public sealed class Scenery : RoomProp
{
    // What is out of focus has edges that are half clear.
    private const float BlurredRim = 7;

    // Enough to be drawn at every size.
    private const float Edge = 4;

    private readonly Rect _screen;
    private readonly Vector2 _rim;
    private readonly Piece _left;
    private readonly Piece _right;
    private readonly Piece _top;
    private readonly Piece _bottom;

    public Scenery(Picture picture, bool isBlurred = false) : this(picture, isBlurred ? BlurredRim : 0) { }

    private Scenery(Picture picture, float rim) : base(picture, -rim, -rim, 1 + 2 * rim / picture.Bounds.Height)
    {
        _screen = picture.Bounds;
        _rim = new Vector2(rim);
        Rect clear = _screen.Inset(rim);
        Piece Part(Rect part) => new(picture.Part(part), 1);
        _left = Part(clear with { Width = Edge });
        _right = Part(clear with { X = clear.Right - Edge, Width = Edge });
        _top = Part(clear with { Height = Edge });
        _bottom = Part(clear with { Y = clear.Bottom - Edge, Height = Edge });
    }

    protected override void Paint(in Brush brush)
    {
        base.Paint(brush);
        Vector2 room = (Canvas!.Root.Size - _screen.Size) / 2;
        Brush around = brush.Moved(_rim);
        if (room.X > 0)
        {
            around.Draw(_left, _screen with { X = -room.X, Width = room.X + 1 });
            around.Draw(_right, _screen with { X = _screen.Right - 1, Width = room.X + 1 });
        }
        if (room.Y > 0)
        {
            around.Draw(_top, _screen with { Y = -room.Y, Height = room.Y + 1 });
            around.Draw(_bottom, _screen with { Y = _screen.Bottom - 1, Height = room.Y + 1 });
        }
    }
}
