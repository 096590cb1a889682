using actor;

namespace environment;

/// <summary>Creates a path grid from the walls and furniture of a place.</summary>
public static class WorldGridPaths
{
    // Extra cost of a cell for each blocked neighbour. Paths keep away from furniture, but use a narrow gap if there is no other
    // path.
    private const int PenaltyBesideBlocked = 5 * PathSearch.StraightCost;

    /// <summary>Recalculates the path grid from what is on the place's grid now.</summary>
    public static void ResetFromWorldGrid(this PathGrid paths, WorldGrid world)
    {
        GridArea area = world.area;
        var nodes = new PathNode[area.size.x, area.size.y];
        foreach (GridPoint cell in area.Points)
        {
            if (!IsFree(world, cell)) continue; // the default is a blocked node

            nodes[cell.x, cell.y] = new PathNode(IsWalkable: true, PenaltyBesideBlocked * CountBlockedAround(world, cell));
        }
        paths.Reset(nodes, area.origin, area.cellSize);
    }

    private static bool IsFree(WorldGrid world, GridPoint cell) =>
        world.IsCarpetAt(cell)
        || world.GetDoor(cell) is not null
        || (IsFloor(world, cell) && !world.area[cell].IsEdge && !world.IsOccupiedBy(cell, GridLayer.Wall, GridLayer.Property));

    /// <summary>Number of blocked cells around a free one. Cells outside the floor don't count.</summary>
    private static int CountBlockedAround(WorldGrid world, GridPoint freeCell) =>
        freeCell.WithNeighbors().Count(cell => IsFloor(world, cell) && !IsFree(world, cell));

    private static bool IsFloor(WorldGrid world, GridPoint cell) =>
        world.area.IsInside(cell) && world.area[cell] is { IsValid: true, IsExtension: false };
}
