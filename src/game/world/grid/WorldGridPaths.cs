using actor;

namespace environment;

/// <summary>Where one can walk between walls and furniture.</summary>
public static class WorldGridPaths
{
    // As much as five steps: people go round a table with room to spare, but they squeeze through where they must.
    private const int PenaltyBesideThings = 50;

    private static readonly GridPoint[] s_beside =
        [new(-1, -1), new(-1, 0), new(-1, 1), new(0, -1), new(0, 1), new(1, -1), new(1, 0), new(1, 1)];

    /// <summary>Finds its ways through what stands in the place now.</summary>
    public static void ResetFromWorldGrid(this PathGrid paths, WorldGrid world)
    {
        GridArea area = world.area;
        var nodes = new PathNode[area.size.x, area.size.y];
        foreach (GridPoint at in area.Points)
        {
            nodes[at.x, at.y] = IsFree(world, at) ? new PathNode(walkable: true, PenaltyBesideThings * CountBlocked(world, at)) : default;
        }
        paths.Reset(nodes, area.origin, area.cellSize);
    }

    private static bool IsFree(WorldGrid world, GridPoint at) =>
        world.IsCarpetAt(at)
        || world.GetDoor(at) is not null
        || (IsFloor(world, at) && !world.area[at].IsEdge && !world.IsOccupiedBy(at, GridLayer.Wall, GridLayer.Property));

    private static int CountBlocked(WorldGrid world, GridPoint around) =>
        s_beside.Select(offset => around + offset).Count(at => IsFloor(world, at) && !IsFree(world, at));

    private static bool IsFloor(WorldGrid world, GridPoint at) =>
        world.area.IsInside(at) && world.area[at] is { IsValid: true, IsExtension: false };
}
