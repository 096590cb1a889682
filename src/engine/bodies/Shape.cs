using System.Numerics;

namespace engine;

/// <summary>
/// A piece of ground about an object's 0,0, in world units. It moves with its object but neither turns nor grows with
/// it: whoever looks the other way must not get stuck in a wall.
/// </summary>
public abstract record Shape
{
    private Shape() { }

    public abstract bool Contains(Vector2 point);

    public sealed record Circle(float Radius, Vector2 Middle = default) : Shape
    {
        public override bool Contains(Vector2 point) => Vector2.DistanceSquared(point, Middle) <= Radius * Radius;
    }

    public sealed record Box(float Width, float Height, Vector2 Middle = default) : Shape
    {
        public override bool Contains(Vector2 point)
        {
            Vector2 away = Vector2.Abs(point - Middle);
            return away.X <= Width / 2 && away.Y <= Height / 2;
        }
    }

    /// <summary>Any outline that does not cross itself.</summary>
    public sealed record Polygon(IReadOnlyList<Vector2> Corners) : Shape
    {
        public override bool Contains(Vector2 point) => Outline.Contains(Corners, point);
    }

    /// <summary>A fence, for walls only. When it ends where it began, it encloses a place.</summary>
    public sealed record Line(IReadOnlyList<Vector2> Points) : Shape
    {
        public override bool Contains(Vector2 point) => false;
    }
}
