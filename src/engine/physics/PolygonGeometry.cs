using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using Vector2 = System.Numerics.Vector2;

namespace engine;

/// <summary>Geometry of polygons, given by their corners.</summary>
internal static class PolygonGeometry
{
    public static bool Contains(IReadOnlyList<Vector2> corners, Vector2 point)
    {
        // From a point inside, a line to the right crosses the outline an odd number of times.
        bool isInside = false;
        Vector2 from = corners[^1];
        for (int i = 0; i < corners.Count; i++)
        {
            Vector2 to = corners[i];
            bool spansHeight = (from.Y > point.Y) != (to.Y > point.Y);
            if (spansHeight && point.X < from.X + (to.X - from.X) * (point.Y - from.Y) / (to.Y - from.Y)) isInside = !isInside;
            from = to;
        }
        return isInside;
    }

    /// <summary>Splits a polygon into triangles.</summary>
    public static IEnumerable<Vector2[]> Triangles(IReadOnlyList<Vector2> corners) =>
        Triangulate.ConvexPartition(ToVertices(corners), TriangulationAlgorithm.Earclip)
            .Where(part => part.Count == 3)
            .Select(part => part.Select(corner => new Vector2(corner.X, corner.Y)).ToArray());

    /// <summary>Cross product. Positive if the second vector points to the left of the first.</summary>
    public static float Cross(Vector2 first, Vector2 second) => first.X * second.Y - first.Y * second.X;

    public static Vertices ToVertices(IReadOnlyList<Vector2> corners) =>
        new(corners.Select(corner => new nkast.Aether.Physics2D.Common.Vector2(corner.X, corner.Y)));
}
