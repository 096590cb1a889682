using nkast.Aether.Physics2D.Collision;
using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Dynamics;
using Form = nkast.Aether.Physics2D.Collision.Shapes.Shape;
using Solid = nkast.Aether.Physics2D.Dynamics.Body;
using Vector2 = System.Numerics.Vector2;

namespace engine;

/// <summary>Converts shapes to the convex shapes of the physics solver, one or several for each.</summary>
internal static class SolverShapes
{
    public static Form[] Of(Shape shape) => shape switch
    {
        Shape.Circle circle => [new CircleShape(circle.Radius, density: 1) { Position = new(circle.Middle.X, circle.Middle.Y) }],
        Shape.Box box =>
            [new PolygonShape(PolygonTools.CreateRectangle(box.Width / 2, box.Height / 2, new(box.Middle.X, box.Middle.Y), 0), density: 1)],
        Shape.Polygon polygon =>
            [.. Outline.Triangles(polygon.Corners).Select(corners => new PolygonShape(Outline.ToVertices(corners), density: 1))],
        _ => throw new ArgumentException($"{shape} encloses no area. Only a wall can have this shape."),
    };

    public static Form[] OfWall(Shape shape) => shape is Shape.Line line ? [new ChainShape(Outline.ToVertices(line.Points))] : Of(shape);

    public static void AddTo(Solid solid, Form[] forms, BodyLayers layer, BodyLayers meets)
    {
        foreach (Form form in forms)
        {
            Fixture fixture = solid.CreateFixture(form);
            fixture.Friction = 0; // bodies glide along walls
            fixture.CollisionCategories = (Category)layer;
        }
        Meet(solid, meets);
    }

    public static void Meet(Solid solid, BodyLayers meets)
    {
        for (int i = 0; i < solid.FixtureList.Count; i++) solid.FixtureList[i].CollidesWith = (Category)meets;
    }

    // Uses the functions for collisions, since the solver's own overlap test allocates.
    public static bool Overlap(Form one, Vector2 onePlace, Form other, Vector2 otherPlace)
    {
        var from = new Transform(new(onePlace.X, onePlace.Y), angle: 0);
        var to = new Transform(new(otherPlace.X, otherPlace.Y), angle: 0);
        Manifold touch = default;
        switch (one, other)
        {
            case (CircleShape a, CircleShape b): Collision.CollideCircles(ref touch, a, ref from, b, ref to); break;
            case (PolygonShape a, CircleShape b): Collision.CollidePolygonAndCircle(ref touch, a, ref from, b, ref to); break;
            case (CircleShape a, PolygonShape b): Collision.CollidePolygonAndCircle(ref touch, b, ref to, a, ref from); break;
            case (PolygonShape a, PolygonShape b): Collision.CollidePolygons(ref touch, a, ref from, b, ref to); break;
        }
        return touch.PointCount > 0;
    }
}
