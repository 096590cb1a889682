using System.Numerics;

namespace actor;

/// <summary>
/// Steers the player character around benches, lamp posts and bushes when she is moved by keys, so that she doesn't get caught on
/// them. Houses and counters stop her.
/// </summary>
internal static class ObstacleAvoidance
{
    private const int Deepest = 2;
    private const int WidestBench = 5;

    // Half the width of the body, and the distance at which it turns aside. Both include a margin, so that it touches nothing.
    private const float HalfBody = 0.27f;
    private const float Ahead = 0.35f;

    /// <summary>
    /// The direction to walk in when the keys point this way. A diagonal one is unchanged, since the body slides along walls by
    /// itself.
    /// </summary>
    public static Vector2 Find(PathGrid ground, Vector2 feet, Vector2 way)
    {
        if ((way.X == 0) == (way.Y == 0)) return way;

        Vector2 aside = new(MathF.Abs(way.Y), MathF.Abs(way.X)), ahead = feet + way * Ahead;
        if (ground.IsWalkable(ahead - aside * HalfBody) && ground.IsWalkable(ahead + aside * HalfBody)) return way;

        float back = DistanceToGap(ground, feet, way, -aside), forth = DistanceToGap(ground, feet, way, aside);
        if (float.IsPositiveInfinity(MathF.Min(back, forth))) return way;

        return back < forth ? -aside : aside;
    }

    /// <summary>Distance to this side until the way ahead is free, or infinity if there is no way around.</summary>
    private static float DistanceToGap(PathGrid ground, Vector2 feet, Vector2 way, Vector2 side)
    {
        float cell = ground.CellSize;
        Vector2 here = MiddleOfCell(ground, feet), before = MiddleOfCell(ground, feet + way * Ahead);
        float toNextCell = HalfBody - cell / 2 - Vector2.Dot(feet - here, side);
        int farthest = way.X != 0 ? Deepest : IsBench(ground, before, way * cell) ? WidestBench : 0;
        for (int cells = 0; cells <= farthest && ground.IsWalkable(here + side * cells * cell); cells++)
        {
            float distance = cells * cell + toNextCell;
            if (distance > 0 && ground.IsWalkable(before + side * cells * cell)) return distance;
        }
        return float.PositiveInfinity;
    }

    /// <summary>Whether the obstacle is no larger than a bench. <paramref name="step"/> is one cell in walking direction.</summary>
    private static bool IsBench(PathGrid ground, Vector2 thing, Vector2 step)
    {
        Vector2 aside = new(ground.CellSize, 0);
        return CountBlocked(ground, thing, step) <= Deepest
            && CountBlocked(ground, thing, aside) + CountBlocked(ground, thing, -aside) - 1 <= WidestBench;
    }

    /// <summary>Number of blocked cells in a row, beginning with this one.</summary>
    private static int CountBlocked(PathGrid ground, Vector2 cell, Vector2 step)
    {
        int cells = 0;
        while (cells <= WidestBench && !ground.IsWalkable(cell + step * cells)) cells++;
        return cells;
    }

    // A point between two cells could be rounded to either one. The middle of a cell is unambiguous.
    private static Vector2 MiddleOfCell(PathGrid ground, Vector2 point)
    {
        Vector2 cell = (point - ground.Origin) / ground.CellSize;
        return ground.Origin + new Vector2(MathF.Floor(cell.X) + 0.5f, MathF.Floor(cell.Y) + 0.5f) * ground.CellSize;
    }
}
