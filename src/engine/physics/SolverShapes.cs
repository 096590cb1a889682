using nkast.Aether.Physics2D.Collision;
using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Dynamics;
using SolverBody = nkast.Aether.Physics2D.Dynamics.Body;
using SolverShape = nkast.Aether.Physics2D.Collision.Shapes.Shape;
using Vector2 = System.Numerics.Vector2;

namespace engine;

/// <summary>Converts shapes to the convex shapes of the physics solver, one or several for each.</summary>
internal static class SolverShapes
{
    public static SolverShape[] Of(Shape shape) => shape switch
    {
        Shape.Circle circle => [new CircleShape(circle.Radius, density: 1) { Position = new(circle.Center.X, circle.Center.Y) }],
        Shape.Box box =>
            [CreatePolygon(PolygonTools.CreateRectangle(box.Width / 2, box.Height / 2, new(box.Center.X, box.Center.Y), angle: 0))],
        Shape.Polygon polygon =>
            [.. PolygonGeometry.Triangles(polygon.Corners).Select(static corners => CreatePolygon(PolygonGeometry.ToVertices(corners)))],
        _ => throw new ArgumentException($"{shape} encloses no area. Only a wall can have this shape."),
    };

    public static SolverShape[] OfWall(Shape shape) =>
        shape is Shape.Line line ? [new ChainShape(PolygonGeometry.ToVertices(line.Points))] : Of(shape);

    public static void AddTo(SolverBody body, SolverShape[] shapes, BodyLayers layer, BodyLayers collidesWith)
    {
        foreach (SolverShape shape in shapes)
        {
            Fixture fixture = body.CreateFixture(shape);
            fixture.Friction = 0; // bodies glide along walls
            fixture.CollisionCategories = (Category)layer;
        }
        SetCollidesWith(body, collidesWith);
    }

    public static void SetCollidesWith(SolverBody body, BodyLayers collidesWith)
    {
        for (int i = 0; i < body.FixtureList.Count; i++) body.FixtureList[i].CollidesWith = (Category)collidesWith;
    }

    // Uses the functions for collisions, since the solver's own overlap test allocates.
    public static bool Overlap(SolverShape first, Vector2 firstPosition, SolverShape second, Vector2 secondPosition)
    {
        var firstTransform = new Transform(new(firstPosition.X, firstPosition.Y), angle: 0);
        var secondTransform = new Transform(new(secondPosition.X, secondPosition.Y), angle: 0);
        Manifold manifold = default;
        switch (first, second)
        {
            case (CircleShape a, CircleShape b):
                Collision.CollideCircles(ref manifold, a, ref firstTransform, b, ref secondTransform);
                break;
            case (PolygonShape a, CircleShape b):
                Collision.CollidePolygonAndCircle(ref manifold, a, ref firstTransform, b, ref secondTransform);
                break;
            case (CircleShape a, PolygonShape b):
                Collision.CollidePolygonAndCircle(ref manifold, b, ref secondTransform, a, ref firstTransform);
                break;
            case (PolygonShape a, PolygonShape b):
                Collision.CollidePolygons(ref manifold, a, ref firstTransform, b, ref secondTransform);
                break;
        }
        return manifold.PointCount > 0;
    }

    private static PolygonShape CreatePolygon(Vertices corners) => new(corners, density: 1);
}
