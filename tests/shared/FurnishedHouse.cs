using System.Numerics;
using item;

namespace environment;

/// <summary>A fully furnished house of the player.</summary>
public static class FurnishedHouse
{
    public const int PlankWallId = 162;

    /// <summary>Cells of a plank wall along the outer wall of the bedroom, and at its end.</summary>
    public static IReadOnlyList<GridPoint> PlankWallCells { get; } =
        [.. Enumerable.Range(1, 11).Select(static x => new GridPoint(x, 16)), new(11, 14), new(11, 15)];

    /// <summary>Furniture, with its lower left cell. Items on a table come after the table.</summary>
    public static IReadOnlyList<(int Id, GridPoint Cell, Facing Facing)> Furniture { get; } =
    [
        (140, new(1, 13), Facing.Top),
        (156, new(5, 15), Facing.Top),
        (141, new(7, 14), Facing.Top),
        (148, new(1, 10), Facing.Top),
        (153, new(4, 9), Facing.Top),
        (147, new(1, 3), Facing.Top),
        (157, new(8, 3), Facing.Top),
        (125, new(3, 1), Facing.Bottom),
        (129, new(16, 14), Facing.Top),
        (149, new(21, 14), Facing.Top),
        (153, new(16, 9), Facing.Top),
        (158, new(17, 10), Facing.Top),
        (154, new(19, 11), Facing.Top),
        (126, new(18, 11), Facing.Top),
        (151, new(14, 9), Facing.Right),
        (152, new(16, 6), Facing.Bottom),
        (125, new(22, 9), Facing.Left),
        (122, new(17, 1), Facing.Top),
        (155, new(14, 1), Facing.Top),
        (155, new(22, 1), Facing.Top),
        (144, new(27, 14), Facing.Top),
        (150, new(28, 6), Facing.Top),
        (128, new(29, 8), Facing.Top),
        (151, new(26, 6), Facing.Right),
        (151, new(33, 6), Facing.Left),
        (151, new(30, 9), Facing.Top),
        (123, new(34, 1), Facing.Top),
        (123, new(33, 1), Facing.Top),
        (123, new(34, 2), Facing.Top),
        (148, new(26, 1), Facing.Top),
    ];

    /// <summary>Replaces the furniture of a house by this one.</summary>
    public static void Furnish(WorldGridMapHandler house)
    {
        WorldGrid world = house.World;
        foreach (PropertyItem old in world.Objects.OfType<PropertyItem>().ToArray()) world.Remove(old, processRelease: true);
        foreach (GridPoint cell in PlankWallCells)
        {
            var heldFurniture = new HeldFurniture(house.Views, CreateFurniture(PlankWallId));
            heldFurniture.MoveTo(CenterOf(world, cell));
            EnsurePlaced(heldFurniture.TryPlace(), PlankWallId, cell);
            heldFurniture.Release();
        }
        foreach ((int id, GridPoint cell, Facing facing) in Furniture)
        {
            HouseItem item = CreateFurniture(id);
            var heldFurniture = new HeldFurniture(house.Views, item);
            for (int turns = (int)facing; turns > 0; turns--) heldFurniture.Rotate();
            GridPoint size = item.Data.gridSize.Rotate(facing).bound;
            heldFurniture.MoveTo(CenterOf(world, cell + new GridPoint(size.x / 2, size.y / 2)));
            EnsurePlaced(heldFurniture.TryPlace(), id, cell);
            heldFurniture.Release();
        }
        house.SoftLoad();
    }

    private static HouseItem CreateFurniture(int id) => (HouseItem)ItemDatabase.CreateItem(id, ItemQuality.Biasa)!;

    private static Vector2 CenterOf(WorldGrid world, GridPoint cell) =>
        world.area[cell].position + new Vector2(world.area.cellSize / 2);

    private static void EnsurePlaced(bool isPlaced, int id, GridPoint cell)
    {
        if (!isPlaced) throw new InvalidOperationException($"Item {id} cannot be placed at {cell}.");
    }
}
