using item;

namespace environment;

/// <summary>
/// Floors and walls of a room. A room is 25 rows high: 1 for the top of the back wall, 8 for its front, and 16 for the plan.
/// </summary>
public sealed class PlaceRoom
{
    private static readonly ItemFactory<WallItem> s_walls = new();

    public required WallPieces wall { get; init; }

    /// <summary>Pictures of the floors, by their letters in the plan.</summary>
    public required Dictionary<string, Picture> floors { get; init; } = [];

    /// <summary>
    /// Letter of the floor in each cell, or # for a wall. The last row is the front wall, and a gap in it is the front door.
    /// </summary>
    public required string[] plan { get; init; } = [];

    /// <summary>Whether the picture of the room already shows this floor.</summary>
    internal bool Shows(FloorItem floor) =>
        floor.Facing == Facing.Top
        && floor.Cell.y < plan.Length // the back wall is not in the plan
        && floors.GetValueOrDefault(plan[^(floor.Cell.y + 1)][floor.Cell.x].ToString()) == ((FloorData)floor.Data).sprite;

    /// <summary>
    /// Creates a grid with the walls of the room. It has one row more than the plan, for the back wall. Outer walls are locked,
    /// so they can't be removed.
    /// </summary>
    internal WorldGrid ToWorldGrid()
    {
        int columns = plan[0].Length;
        string innerRow = $"#{new string('.', columns - 2)}#";
        string[] rows = [new('#', columns), .. Enumerable.Repeat(innerRow, plan.Length - 1), new('_', columns)];
        Picture icon = wall.Cap().Picture;
        var wallData = new WallData { name = "wall", id = 0, itemName = default, itemDescription = default, icon = icon, pieces = wall };
        var world = new WorldGrid(userId: 0, GridArea.FromPlan(rows, origin: default, WalkMap.CellSize / WorldDrawable.DrawingUnits));
        foreach (GridPoint at in world.area.Points)
        {
            if (at.y < plan.Length && plan[^(at.y + 1)][at.x] != '#') continue;
            var wallItem = (WallItem)s_walls.CreateItem(wallData, ItemQuality.Biasa);
            wallItem.IsLock = world.area[at].IsEdge;
            world.Place(wallItem, at);
        }
        return world;
    }
}
