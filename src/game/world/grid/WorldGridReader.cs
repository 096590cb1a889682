using item;

namespace environment;

/// <summary>
/// Puts everything back where a <see cref="WorldGridRecord"/> says. What the game does
/// not know any more, it names and leaves out.
/// </summary>
internal sealed class WorldGridReader(WorldGrid world, Action<string> leaveOut)
{
    public void Read(WorldGridRecord.Cell[] cells)
    {
        foreach ((GridPoint at, WorldGridRecord.Cell cell) in world.area.Points.Zip(cells))
        {
            if (cell.wall is { } wall) ReadWall(at, wall);
            if (cell.floor is { } floor && Make<FloorItem>(floor.id) is { } tile) world.Place(tile, at);
            if (cell.prop is { } furniture) ReadProperty(at, furniture);
            if (cell.plant is { } plant) ReadPlant(at, plant);
        }
        // A table must stand before the things on it do.
        foreach ((GridPoint at, WorldGridRecord.Cell cell) in world.area.Points.Zip(cells))
        {
            if (cell.stack is { } thing) ReadProperty(at, thing, world.GetContainerAt(at));
        }
    }

    // The walls around a place are part of it.
    private void ReadWall(GridPoint at, WorldGridRecord.Piece saved)
    {
        if (Make<WallItem>(saved.id) is not { } wall) return;
        wall.IsLock = world.area[at].IsEdge;
        world.Place(wall, at);
    }

    private void ReadProperty(GridPoint at, WorldGridRecord.Furniture saved, PropertyItem? parent = null)
    {
        if (Make<PropertyItem>(saved.id) is not { } furniture) return;
        furniture.Facing = Known((Facing)saved.f);
        furniture.Parent = parent;
        if (furniture.inventory is not null && saved.inv is not null) Fill(furniture, saved.inv);
        world.Place(furniture, at);
    }

    /// <summary>A chest has as many slots as when it was saved. What has no room in its slot any more lies in another.</summary>
    private void Fill(PropertyItem chest, SavedSlot[] saved)
    {
        Inventory inventory = chest.SetInventory(saved.Length);
        foreach (IItem piece in SavedSlot.Read(saved, inventory, leaveOut))
        {
            if (!inventory.Add(piece)) leaveOut($"{piece} has no room in {chest}");
        }
    }

    private void ReadPlant(GridPoint at, WorldGridRecord.Plant saved)
    {
        if (Make<PlantInstance>(saved.id) is not { } plant) return;
        (plant.totalDay, plant.isWatering, plant.percentHarvest) = (saved.totalDay, saved.isWatering, saved.percentHarvest);
        plant.health = saved.health ?? plant.plantData.dayGrow;
        world.Place(plant, at);
    }

    private T? Make<T>(int id) where T : class, IItem
    {
        IItem? item = ItemDatabase.CreateItem(id, ItemQuality.Biasa);
        if (item is T wanted) return wanted;

        ItemDatabase.ReleaseItem(item);
        leaveOut($"item {id} is no {typeof(T).Name} now");
        return null;
    }

    private T Known<T>(T value) where T : struct, Enum
    {
        if (Enum.IsDefined(value)) return value;
        leaveOut($"{value} is no {typeof(T).Name}. It becomes {default(T)}");
        return default;
    }
}
