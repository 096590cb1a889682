using System.Numerics;

namespace engine;

/// <summary>
/// A rectangle parallel to the axes. On the canvas and in pictures y runs down, so its corner is the upper left one. In the world y
/// runs up: there the corner is the lower left one, and <see cref="Bottom"/> the upper edge.
/// </summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public Rect(Vector2 corner, Vector2 size) : this(corner.X, corner.Y, size.X, size.Y) { }

    public Vector2 Corner => new(X, Y);
    public Vector2 Size => new(Width, Height);
    public float Right => X + Width;

    /// <summary>The edge with the highest y: the lower one on the canvas and in pictures, the upper one in the world.</summary>
    public float Bottom => Y + Height;

    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Bottom;
    public bool Overlaps(Rect other) => X < other.Right && other.X < Right && Y < other.Bottom && other.Y < Bottom;

    /// <summary>Smaller by this much on every side, or larger if it is negative.</summary>
    public Rect Inset(float amount) => new(X + amount, Y + amount, Width - 2 * amount, Height - 2 * amount);

    /// <summary>The intersection of both, or a rectangle without area if they don't overlap.</summary>
    public Rect Intersect(Rect other)
    {
        float x = MathF.Max(X, other.X), y = MathF.Max(Y, other.Y);
        return new Rect(x, y, MathF.Max(0, MathF.Min(Right, other.Right) - x), MathF.Max(0, MathF.Min(Bottom, other.Bottom) - y));
    }
}
