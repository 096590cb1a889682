using System.Numerics;

namespace tovarine.util;

/// <summary>Helpers for points, rectangles and lines in 2D. For arithmetic on integers, see <see cref="IntOps"/>.</summary>
public static class MathUtil
{
    private const float Epsilon = 1e-5f;

    /// <summary>Finds the point where two line segments meet. If they overlap, that is the middle of the overlap.</summary>
    public static bool SegmentIntersection(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2, out Vector2 point)
    {
        Vector2 a = a2 - a1, b = b2 - b1, offset = b1 - a1;
        float cross = Vector2.Cross(a, b);
        bool isParallel = MathF.Abs(cross) <= Epsilon;
        float alongA = isParallel ? OverlapCenter(a, b, offset) : Vector2.Cross(offset, b) / cross;
        float alongB = isParallel ? 0 : Vector2.Cross(offset, a) / cross;

        bool intersects = alongA is >= 0 and <= 1 && alongB is >= 0 and <= 1;
        point = intersects ? a1 + a * alongA : Vector2.Zero;
        return intersects;
    }

    /// <summary>
    /// Finds the point where the line from the centre to a target crosses the edge of a rectangle, for an arrow that points
    /// there. If the target lies inside, returns false and the target itself. Order of the corners: bottom left, top left, top
    /// right, bottom right.
    /// </summary>
    public static bool ClampToRectEdge(ReadOnlySpan<Vector2> corners, Vector2 center, Vector2 target, out Vector2 point)
    {
        point = target;
        if (target.X > corners[0].X && target.X < corners[3].X && target.Y > corners[0].Y && target.Y < corners[1].Y) return false;

        for (int i = 0; i < corners.Length; i++)
        {
            if (!SegmentIntersection(center, target, corners[i], corners[(i + 1) % corners.Length], out Vector2 crossing)) continue;
            point = crossing;
            return true;
        }
        return false; // the target lies just on the edge
    }

    /// <summary>Moves a point by a random offset within these bounds. Not used by the game.</summary>
    public static Vector2 RandomOffset(Vector2 point, float minX, float maxX, float minY, float maxY)
    {
        RandomSource random = Stage.Current.Random;
        return point + new Vector2(random.Range(minX, maxX), random.Range(minY, maxY));
    }

    // Not used by the game.
    public static float Distance2D(Vector2 a, Vector2 b) => Vector2.Distance(a, b);
    public static float Distance2D(Vector2 a, Vector3 b) => Vector2.Distance(a, new Vector2(b.X, b.Y));
    public static float Distance2D(Vector2 a, SceneObject b) => Distance2D(a, b.Position);
    public static Vector2 AddY(this Vector2 point, float dy) => point with { Y = point.Y + dy };
    public static Vector3 AddY(this Vector3 point, float dy) => point with { Y = point.Y + dy };
    public static Vector2 WithX(this Vector2 point, float x) => point with { X = x };
    public static Vector3 WithX(this Vector3 point, float x) => point with { X = x };
    public static Vector2 WithY(this Vector2 point, float y) => point with { Y = y };
    public static Vector3 WithZ(this Vector3 point, float z) => point with { Z = z };
    public static bool Approximately(float a, float b, float tolerance) => tolerance >= MathF.Abs(a - b);
    public static Rect AtPosition(this Rect rect, Vector2 corner) => new(corner, rect.Size);
    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    /// <summary>Position along a of the middle of the overlap with b, from 0 to 1; NaN if they don't overlap.</summary>
    private static float OverlapCenter(Vector2 a, Vector2 b, Vector2 offset)
    {
        if (MathF.Abs(Vector2.Cross(offset, a)) > Epsilon) return float.NaN;

        float start = Vector2.Dot(offset, a) / a.LengthSquared(), end = start + Vector2.Dot(b, a) / a.LengthSquared();
        float from = MathF.Max(0, MathF.Min(start, end)), to = MathF.Min(1, MathF.Max(start, end));
        return from <= to ? (from + to) / 2 : float.NaN;
    }
}
