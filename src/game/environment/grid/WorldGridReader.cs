/*
 * Rebuilds the items of a saved place on a live WorldGrid, which it fills in place. Read turns the
 * flat list of cells into grid positions and goes through them in three passes, since later items
 * are checked against, or attached to, those placed earlier. The helpers create an item, restore
 * its state and only then place it. What can't be restored is reported through reportSkipped, and
 * reading goes on with the next item.
 */
using item;

namespace environment;

/// <summary>
/// Places the items of a <see cref="WorldGridRecord"/> on a grid. Reports those that can't be restored, and leaves them out.
/// </summary>
internal sealed class WorldGridReader(WorldGrid world, Action<string> reportSkipped)
{
    /// <param name="cells">Row by row from the bottom.</param>
    /// <param name="columns">Number of cells in a row.</param>
    public void Read(WorldGridRecord.Cell[] cells, int columns)
    {
        List<(GridPoint At, WorldGridRecord.Cell Cell)> cellsInside = [];
        for (int i = 0; i < cells.Length; i++)
        {
            // The width is that of the saved grid, not of the current area, so cells keep their
            // position if the place has changed size. With 5 columns, entry 7 is column 2, row 1.
            // Columns must be at least 1, which WorldGridJsonCodec checks before the call.
            var at = new GridPoint(i % columns, i / columns);
            // Saved cells outside the area are dropped, with a report only if they held something.
            if (world.area.IsInside(at)) cellsInside.Add((at, cells[i]));
            else if (cells[i] != default) reportSkipped($"the place has no cell {at} any more");
        }
        // Walls and floors come first, then furniture, and then the items that stand on furniture.
        foreach ((GridPoint at, WorldGridRecord.Cell cell) in cellsInside)
        {
            if (cell.wall is { } wall) ReadWall(at, wall);
            if (cell.floor is { } floor && CreateItem<FloorItem>(floor) is { } tile) world.Place(tile, at);
        }
        // Needs all walls in place: furniture can cover cells that come later in the list, and a
        // door must find its wall.
        foreach ((GridPoint at, WorldGridRecord.Cell cell) in cellsInside)
        {
            if (cell.prop is { } furniture) ReadProperty(at, furniture);
            if (cell.carpet is { } carpet) ReadProperty(at, carpet);
            if (cell.plant is { } plant) ReadPlant(at, plant);
            if (cell.door is { } door) ReadDoor(at, door);
        }
        foreach ((GridPoint at, WorldGridRecord.Cell cell) in cellsInside)
        {
            if (cell.stack is { } stacked) ReadProperty(at, stacked, world.GetContainerAt(at));
        }
    }

    // Outer walls are locked: they can't be removed.
    private void ReadWall(GridPoint at, WorldGridRecord.BuildingPart saved)
    {
        if (CreateItem<WallItem>(saved) is not { } wall) return;
        // Derived from the current area, as the record doesn't store the lock.
        wall.IsLock = world.area[at].IsEdge;
        world.Place(wall, at);
    }

    private void ReadDoor(GridPoint at, WorldGridRecord.BuildingPart saved)
    {
        if (CreateItem<DoorItem>(saved) is not { } door) return;
        if (DoorPlacementRule.Fits(world, door, at, door.Facing))
        {
            world.Place(door, at);
            return;
        }
        reportSkipped($"{door} has no wall at {at}");
        ItemDatabase.ReleaseItem(door);
    }

    private void ReadProperty(GridPoint at, WorldGridRecord.Furniture saved, PropertyItem? parent = null)
    {
        if (CreateItem<PropertyItem>(saved.id) is not { } furniture) return;
        furniture.Facing = ValidOrDefault((Facing)saved.f);
        furniture.Parent = parent;
        if (!HasRoom(furniture, at))
        {
            reportSkipped($"{furniture} has no room at {at}");
            ItemDatabase.ReleaseItem(furniture);
            return;
        }
        // An empty inventory is saved as null, so such a chest keeps the one it was created with.
        if (furniture.inventory is not null && saved.inv is not null) Fill(furniture, saved.inv);
        world.Place(furniture, at);
    }

    /// <summary>
    /// Carpets and stacked items only need their own layer free at this one cell. Ordinary
    /// furniture needs its whole footprint: two cells wide at (3, 1), it also needs (4, 1).
    /// </summary>
    private bool HasRoom(PropertyItem furniture, GridPoint at) =>
        world[furniture.Layer, at] is null && (furniture.Layer != GridLayer.Property || furniture.Size.CellsFrom(at)
            .All(cell => world.area.IsInside(cell) && !world.IsOccupiedBy(cell, GridLayer.Wall, GridLayer.Property)));

    /// <summary>
    /// Restores the items in a chest, which keeps its saved number of slots. An item that no longer fits into its slot is put
    /// into another one.
    /// </summary>
    private void Fill(PropertyItem chest, SavedSlot[] saved)
    {
        Inventory inventory = chest.SetInventory(saved.Length);
        foreach (IItem item in SavedSlot.Read(saved, inventory, reportSkipped))
        {
            if (!inventory.Add(item)) reportSkipped($"{item} has no room in {chest}");
        }
    }

    private void ReadPlant(GridPoint at, WorldGridRecord.Plant saved)
    {
        if (CreateItem<PlantInstance>(saved.id) is not { } plant) return;
        plant.totalDay = saved.totalDay;
        plant.isWatering = saved.isWatering;
        plant.percentHarvest = saved.percentHarvest;
        // Health may be missing from the text, and then starts at the dayGrow of the plant's kind.
        plant.health = saved.health ?? plant.plantData.dayGrow;
        world.Place(plant, at);
    }

    private T? CreateItem<T>(WorldGridRecord.BuildingPart saved) where T : HouseItem
    {
        T? houseItem = CreateItem<T>(saved.id);
        // The writer leaves the number out for Facing.Top, so Top must keep the value 0.
        houseItem?.Facing = ValidOrDefault((Facing)(saved.f ?? 0));
        return houseItem;
    }

    private T? CreateItem<T>(int id) where T : class, IItem
    {
        // The record holds no quality, so every item gets this one.
        IItem? item = ItemDatabase.CreateItem(id, ItemQuality.Biasa);
        if (item is T result) return result;

        ItemDatabase.ReleaseItem(item);
        reportSkipped($"item {id} is no longer a {typeof(T).Name}");
        return null;
    }

    private T ValidOrDefault<T>(T value) where T : struct, Enum
    {
        // Casting a number to an enum never fails, so an undefined value from the text would
        // otherwise reach the item.
        if (Enum.IsDefined(value)) return value;
        reportSkipped($"{value} is not a valid {typeof(T).Name}, and becomes {default(T)}");
        return default;
    }
}
