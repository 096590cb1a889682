/*
 * Provides a fixed furniture layout as data, and builds it in a house through the same
 * HeldFurniture steps for each piece: create, turn, move, place, release. Furnish first clears the
 * old property items, then sets the plank wall, then the furniture in list order. That order
 * matters, because an item on a table needs the table beneath it. A piece that doesn't fit ends
 * the process with an exception.
 */
using System.Numerics;
using environment;
using item;

namespace shared;

/// <summary>A fully furnished house of the player.</summary>
public static class FurnishedHouse
{
    public const int PlankWallId = 162;

    // Ids of the furniture in the content.
    private const int Doormat = 122, CanPot = 123, TireChair = 125, RimLamp = 126, RimClock = 128, PatchedSofa = 129,
        WoodenBed = 140, Wardrobe = 141, Kitchen = 144, Workbench = 147, WoodenChest = 148, TeakCupboard = 149,
        DiningTable = 150, RattanChair = 151, BambooSofa = 152, BatikCarpet = 153, FlowerVase = 154, Monstera = 155,
        FloorLamp = 156, Bookshelf = 157, CoffeeTable = 158;

    /// <summary>Cells of a plank wall along the outer wall of the bedroom, and at its end.</summary>
    public static IReadOnlyList<GridPoint> PlankWallCells { get; } =
        [.. Enumerable.Range(1, 11).Select(static x => new GridPoint(x, 16)), new(11, 14), new(11, 15)];

    /// <summary>Furniture, with its lower left cell. Items on a table come after the table.</summary>
    public static IReadOnlyList<(int Id, GridPoint Cell, Facing Facing)> Furniture { get; } =
    [
        (WoodenBed, new(1, 13), Facing.Top),
        (FloorLamp, new(5, 15), Facing.Top),
        (Wardrobe, new(7, 14), Facing.Top),
        (WoodenChest, new(1, 10), Facing.Top),
        (BatikCarpet, new(4, 9), Facing.Top),
        (Workbench, new(1, 3), Facing.Top),
        (Bookshelf, new(8, 3), Facing.Top),
        (TireChair, new(3, 1), Facing.Bottom),
        (PatchedSofa, new(16, 14), Facing.Top),
        (TeakCupboard, new(21, 14), Facing.Top),
        (BatikCarpet, new(16, 9), Facing.Top),
        (CoffeeTable, new(17, 10), Facing.Top),
        (FlowerVase, new(19, 11), Facing.Top),
        (RimLamp, new(18, 11), Facing.Top),
        (RattanChair, new(14, 9), Facing.Right),
        (BambooSofa, new(16, 6), Facing.Bottom),
        (TireChair, new(22, 9), Facing.Left),
        (Doormat, new(17, 1), Facing.Top),
        (Monstera, new(14, 1), Facing.Top),
        (Monstera, new(22, 1), Facing.Top),
        (Kitchen, new(27, 14), Facing.Top),
        (DiningTable, new(28, 6), Facing.Top),
        (RimClock, new(29, 8), Facing.Top),
        (RattanChair, new(26, 6), Facing.Right),
        (RattanChair, new(33, 6), Facing.Left),
        (RattanChair, new(30, 9), Facing.Top),
        (CanPot, new(34, 1), Facing.Top),
        (CanPot, new(33, 1), Facing.Top),
        (CanPot, new(34, 2), Facing.Top),
        (WoodenChest, new(26, 1), Facing.Top),
    ];

    /// <summary>Replaces the furniture of a house by <see cref="Furniture"/>, and adds the plank wall.</summary>
    public static void Furnish(WorldGridMapHandler house)
    {
        WorldGrid world = house.World;
        // The copy is needed because Remove changes the collection that is being enumerated.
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
            // The numeric value of the facing is the number of turns; for 0 the piece stays as
            // created.
            for (int turns = (int)facing; turns > 0; turns--) heldFurniture.Rotate();
            // The size after turning, so that the listed cell remains the lower left one for each
            // facing.
            GridPoint size = item.Data.gridSize.Rotate(facing).bound;
            // Moves from the lower left cell to the middle one, as the piece is held there. Halves
            // are rounded down: a size of 3 by 2 at (28, 6) gives (29, 7), and a size of 1 adds
            // nothing.
            heldFurniture.MoveTo(CenterOf(world, cell + new GridPoint(size.x / 2, size.y / 2)));
            EnsurePlaced(heldFurniture.TryPlace(), id, cell);
            heldFurniture.Release();
        }
        house.SoftLoad();
    }

    /// <summary>
    /// The cast throws if the id belongs to an item that isn't furniture.
    /// </summary>
    private static HouseItem CreateFurniture(int id) => (HouseItem)ItemDatabase.CreateItem(id, ItemQuality.Biasa)!;

    /// <summary>
    /// Half a cell is added to the cell's corner, so that the position lies well inside the cell
    /// and not on the border to its neighbours.
    /// </summary>
    private static Vector2 CenterOf(WorldGrid world, GridPoint cell) =>
        world.area[cell].position + new Vector2(world.area.cellSize / 2);

    /// <summary>
    /// Turns a refused placement into an exception that names the item and cell, since a missing
    /// piece would otherwise go unnoticed. The house is then left half furnished: the old items are
    /// gone, earlier pieces stay, and SoftLoad isn't reached.
    /// </summary>
    private static void EnsurePlaced(bool isPlaced, int id, GridPoint cell)
    {
        if (!isPlaced) throw new InvalidOperationException($"Item {id} cannot be placed at {cell}.");
    }
}
