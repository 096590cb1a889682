using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using Vector2 = System.Numerics.Vector2;

namespace engine;

/// <summary>What one wants to know about a closed row of corners.</summary>
internal static class Outline
{
    public static bool Contains(IReadOnlyList<Vector2> corners, Vector2 point)
    {
        // Seen from inside, a line to the right crosses the outline an odd number of times.
        bool isInside = false;
        Vector2 from = corners[^1];
        for (int i = 0; i < corners.Count; i++)
        {
            Vector2 to = corners[i];
            if (from.Y > point.Y != to.Y > point.Y && point.X < from.X + (to.X - from.X) * (point.Y - from.Y) / (to.Y - from.Y))
            {
                isInside = !isInside;
            }
            from = to;
        }
        return isInside;
    }

    /// <summary>Cuts it into triangles.</summary>
    public static IEnumerable<Vector2[]> Triangles(IReadOnlyList<Vector2> corners) =>
        Triangulate.ConvexPartition(ToVertices(corners), TriangulationAlgorithm.Earclip)
            .Where(part => part.Count == 3)
            .Select(part => part.Select(corner => new Vector2(corner.X, corner.Y)).ToArray());

    /// <summary>For each corner the way that moves both its edges out by one unit. Sharp corners are cut short.</summary>
    public static void FindOutwards(ReadOnlySpan<Vector2> corners, Span<Vector2> outwards)
    {
        float side = Area(corners) > 0 ? 1 : -1;
        for (int i = 0; i < corners.Length; i++)
        {
            Vector2 into = Direction(corners[(i + corners.Length - 1) % corners.Length], corners[i]);
            Vector2 outOf = Direction(corners[i], corners[(i + 1) % corners.Length]);
            Vector2 both = new Vector2(into.Y + outOf.Y, -into.X - outOf.X) * side;
            outwards[i] = both / MathF.Max(1 + Vector2.Dot(into, outOf), 0.5f);
        }
    }

    /// <summary>Above zero when the other points to the left of the one.</summary>
    public static float Cross(Vector2 one, Vector2 other) => one.X * other.Y - one.Y * other.X;

    public static Vertices ToVertices(IReadOnlyList<Vector2> corners) =>
        new(corners.Select(corner => new nkast.Aether.Physics2D.Common.Vector2(corner.X, corner.Y)));

    private static Vector2 Direction(Vector2 from, Vector2 to) => (to - from) / MathF.Max(Vector2.Distance(from, to), 1e-6f);

    /// <summary>Below zero when the corners run clockwise.</summary>
    private static float Area(ReadOnlySpan<Vector2> corners)
    {
        float area = 0;
        for (int i = 0; i < corners.Length; i++) area += Cross(corners[i], corners[(i + 1) % corners.Length]) / 2;
        return area;
    }
}
