using System.Numerics;

namespace actor;

/// <summary>
/// Steers the player character around benches, lamp posts and bushes when she is moved by keys, so that she doesn't get caught on
/// them. Houses and counters stop her.
/// </summary>
internal static class ObstacleAvoidance
{
    // Largest obstacle that she walks around, in cells of the path grid.
    private const int MaxDepth = 2, MaxBenchWidth = 5;

    // Half the width of her body, and the distance at which she turns aside. In world units, with a margin, so that she touches nothing.
    private const float HalfBodyWidth = 0.27f;
    private const float LookAheadDistance = 0.35f;

    /// <summary>Direction to walk in when the keys point this way. Diagonals stay, since the body slides along walls by itself.</summary>
    public static Vector2 FindDirection(PathGrid pathGrid, Vector2 feet, Vector2 direction)
    {
        bool isStraight = (direction.X == 0) != (direction.Y == 0);
        if (!isStraight) return direction;

        Vector2 sideways = new(MathF.Abs(direction.Y), MathF.Abs(direction.X)), ahead = feet + direction * LookAheadDistance;
        bool isPathFree =
            pathGrid.IsWalkable(ahead - sideways * HalfBodyWidth) && pathGrid.IsWalkable(ahead + sideways * HalfBodyWidth);
        if (isPathFree) return direction;

        float distanceLeftOrDown = DistanceToGap(pathGrid, feet, direction, -sideways);
        float distanceRightOrUp = DistanceToGap(pathGrid, feet, direction, sideways);
        if (float.IsPositiveInfinity(MathF.Min(distanceLeftOrDown, distanceRightOrUp))) return direction;

        return distanceLeftOrDown < distanceRightOrUp ? -sideways : sideways;
    }

    /// <summary>Distance to this side until the way ahead is free, or infinity if there is no way around.</summary>
    private static float DistanceToGap(PathGrid pathGrid, Vector2 feet, Vector2 direction, Vector2 side)
    {
        float cell = pathGrid.CellSize;
        Vector2 bodyCell = CellCenterAt(pathGrid, feet), obstacleCell = CellCenterAt(pathGrid, feet + direction * LookAheadDistance);
        float toNextCell = HalfBodyWidth - cell / 2 - Vector2.Dot(feet - bodyCell, side);
        int maxCells = MaxDepth;
        if (direction.X == 0) maxCells = IsBench(pathGrid, obstacleCell, direction * cell) ? MaxBenchWidth : 0;
        for (int cells = 0; cells <= maxCells && pathGrid.IsWalkable(bodyCell + side * cells * cell); cells++)
        {
            float distance = cells * cell + toNextCell;
            if (distance > 0 && pathGrid.IsWalkable(obstacleCell + side * cells * cell)) return distance;
        }
        return float.PositiveInfinity;
    }

    /// <summary>Whether the obstacle is no larger than a bench. <paramref name="step"/> is one cell in walking direction.</summary>
    private static bool IsBench(PathGrid pathGrid, Vector2 obstacleCell, Vector2 step)
    {
        Vector2 sideways = new(pathGrid.CellSize, 0);
        return CountBlocked(pathGrid, obstacleCell, step) <= MaxDepth
            && CountBlocked(pathGrid, obstacleCell, sideways) + CountBlocked(pathGrid, obstacleCell, -sideways) - 1 <= MaxBenchWidth;
    }

    /// <summary>Number of blocked cells in a row, beginning with this one.</summary>
    private static int CountBlocked(PathGrid pathGrid, Vector2 cell, Vector2 step)
    {
        int cells = 0;
        while (cells <= MaxBenchWidth && !pathGrid.IsWalkable(cell + step * cells)) cells++;
        return cells;
    }

    // A point between two cells could be rounded to either one. The center of a cell is unambiguous.
    private static Vector2 CellCenterAt(PathGrid pathGrid, Vector2 point)
    {
        Vector2 cell = (point - pathGrid.Origin) / pathGrid.CellSize;
        return pathGrid.Origin + new Vector2(MathF.Floor(cell.X) + 0.5f, MathF.Floor(cell.Y) + 0.5f) * pathGrid.CellSize;
    }
}
