using actor;

namespace environment;

/// <summary>Creates a path grid from the walls and furniture of a place.</summary>
public static class WorldGridPaths
{
    // Extra cost of a cell for each blocked neighbour, as much as five steps. Paths keep away from furniture, but use a narrow
    // gap if there is no other path.
    private const int PenaltyBesideBlocked = 50;

    private static readonly GridPoint[] s_neighborOffsets =
        [new(-1, -1), new(-1, 0), new(-1, 1), new(0, -1), new(0, 1), new(1, -1), new(1, 0), new(1, 1)];

    /// <summary>Recalculates the path grid from what is on the place's grid now.</summary>
    public static void ResetFromWorldGrid(this PathGrid paths, WorldGrid world)
    {
        GridArea area = world.area;
        var nodes = new PathNode[area.size.x, area.size.y];
        foreach (GridPoint at in area.Points)
        {
            if (IsFree(world, at)) nodes[at.x, at.y] = new PathNode(IsWalkable: true, PenaltyBesideBlocked * CountBlocked(world, at));
        }
        paths.Reset(nodes, area.origin, area.cellSize);
    }

    private static bool IsFree(WorldGrid world, GridPoint at) =>
        world.IsCarpetAt(at)
        || world.GetDoor(at) is not null
        || (IsFloor(world, at) && !world.area[at].IsEdge && !world.IsOccupiedBy(at, GridLayer.Wall, GridLayer.Property));

    private static int CountBlocked(WorldGrid world, GridPoint cell) =>
        s_neighborOffsets.Select(offset => cell + offset).Count(at => IsFloor(world, at) && !IsFree(world, at));

    private static bool IsFloor(WorldGrid world, GridPoint at) =>
        world.area.IsInside(at) && world.area[at] is { IsValid: true, IsExtension: false };
}
