using System.Numerics;

namespace engine;

/// <summary>
/// An area around an object's position, in world units. It moves with its object, but is never rotated, scaled or mirrored: a
/// person who turns round must not get stuck in a wall.
/// </summary>
public abstract record Shape
{
    private Shape() { }

    public abstract bool Contains(Vector2 point);

    public sealed record Circle(float Radius, Vector2 Center = default) : Shape
    {
        public override bool Contains(Vector2 point) => Vector2.DistanceSquared(point, Center) <= Radius * Radius;
    }

    public sealed record Box(float Width, float Height, Vector2 Center = default) : Shape
    {
        public override bool Contains(Vector2 point)
        {
            Vector2 offset = Vector2.Abs(point - Center);
            return offset.X <= Width / 2 && offset.Y <= Height / 2;
        }
    }

    /// <summary>A polygon whose outline doesn't cross itself.</summary>
    public sealed record Polygon(IReadOnlyList<Vector2> Corners) : Shape
    {
        public override bool Contains(Vector2 point) => PolygonGeometry.Contains(Corners, point);
    }

    /// <summary>A line such as a fence, for walls only. It encloses an area if it ends where it began.</summary>
    public sealed record Line(IReadOnlyList<Vector2> Points) : Shape
    {
        public override bool Contains(Vector2 point) => false;
    }
}
