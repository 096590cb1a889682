using System.Numerics;

namespace actor;

/// <summary>
/// Lets her slide round a bench, a lamp post or a bush that she is steered against, instead of catching on it. Only what is
/// one or two cells deep gives way like this. Before a house she stops, and before a counter, too: there she wants to buy.
/// </summary>
internal static class WayRound
{
    private const int Deepest = 2;
    private const int WidestBench = 5;

    // Her body and some air: she turns aside before she touches anything.
    private const float HalfBody = 0.27f;
    private const float Ahead = 0.35f;

    /// <summary>Where she goes when the keys steer her this way. Slantwise she glides along walls by herself.</summary>
    public static Vector2 Find(PathGrid ground, Vector2 feet, Vector2 way)
    {
        if ((way.X == 0) == (way.Y == 0)) return way;

        Vector2 aside = new(MathF.Abs(way.Y), MathF.Abs(way.X)), ahead = feet + way * Ahead;
        if (ground.IsWalkable(ahead - aside * HalfBody) && ground.IsWalkable(ahead + aside * HalfBody)) return way;

        float back = DistanceToGap(ground, feet, way, -aside), forth = DistanceToGap(ground, feet, way, aside);
        if (float.IsPositiveInfinity(MathF.Min(back, forth))) return way;

        return back < forth ? -aside : aside;
    }

    /// <summary>How far she has to go to this side until nothing is before her any more. Endless when there is no way round.</summary>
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

    /// <summary>Whether what stands here is no larger than a bench. One step further leads behind it.</summary>
    private static bool IsBench(PathGrid ground, Vector2 thing, Vector2 step)
    {
        Vector2 aside = new(ground.CellSize, 0);
        return CountBlocked(ground, thing, step) <= Deepest
            && CountBlocked(ground, thing, aside) + CountBlocked(ground, thing, -aside) - 1 <= WidestBench;
    }

    /// <summary>How many cells in a row nobody can walk on, from this one.</summary>
    private static int CountBlocked(PathGrid ground, Vector2 cell, Vector2 step)
    {
        int cells = 0;
        while (cells <= WidestBench && !ground.IsWalkable(cell + step * cells)) cells++;
        return cells;
    }

    // Between two cells a point would belong to either, as the rounding goes.
    private static Vector2 MiddleOfCell(PathGrid ground, Vector2 point)
    {
        Vector2 cell = (point - ground.Origin) / ground.CellSize;
        return ground.Origin + new Vector2(MathF.Floor(cell.X) + 0.5f, MathF.Floor(cell.Y) + 0.5f) * ground.CellSize;
    }
}
