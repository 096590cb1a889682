using item;

namespace environment;

/// <summary>The floors and walls of a room. It is 25 rows high: the top of the back wall, 8 of its front, 16 of the plan.</summary>
public sealed class PlaceRoom
{
    private static readonly ItemFactory<WallItem> s_walls = new();

    public required WallPieces wall { get; init; }

    /// <summary>A floor for each letter of the plan.</summary>
    public required Dictionary<string, Picture> floors { get; init; } = [];

    /// <summary>The floor, cell by cell; # is a wall. The last row is the front wall, and a gap in it the front door.</summary>
    public required string[] plan { get; init; } = [];

    /// <summary>Whether the picture of the room already shows this floor.</summary>
    internal bool Shows(FloorItem floor) =>
        floor.Facing == Facing.Top
        && floor.Cell.y < plan.Length // the back wall has a row of its own above those of the plan
        && floors.GetValueOrDefault(plan[^(floor.Cell.y + 1)][floor.Cell.x].ToString()) == ((FloorData)floor.Data).sprite;

    /// <summary>
    /// What stands in it, cell by cell. The back wall has a row of its own above those of the plan. The outer walls stand
    /// for ever.
    /// </summary>
    internal WorldGrid ToWorldGrid()
    {
        string wide = plan[0];
        string[] rows = [new('#', wide.Length), .. plan[..^1].Select(row => $"#{new string('.', row.Length - 2)}#"), new('_', wide.Length)];
        Picture icon = wall.Cap(false, false, false, false).Picture;
        var brick = new WallData { name = "wall", id = 0, itemName = default, itemDescription = default, icon = icon, pieces = wall };
        var world = new WorldGrid(userId: 0, GridArea.FromPlan(rows, origin: default, WalkMap.Cell / Thing.DrawingUnits));
        foreach (GridPoint at in world.area.Points)
        {
            if (at.y < plan.Length && plan[^(at.y + 1)][at.x] != '#') continue;
            var piece = (WallItem)s_walls.CreateItem(brick, ItemQuality.Biasa);
            piece.IsLock = world.area[at].IsEdge;
            world.Place(piece, at);
        }
        return world;
    }
}
