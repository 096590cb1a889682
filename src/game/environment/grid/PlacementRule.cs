namespace environment;

/// <summary>
/// Decides where in a house an item can be placed. Each kind of item has its own rule: see <see cref="GetRule"/>. An item that is
/// being moved is still on the grid, and doesn't block itself.
/// </summary>
public abstract class PlacementRule
{
    private static readonly PlacementRule s_floor = new BasicPlacementRule();
    private static readonly PlacementRule s_wall = new WallPlacementRule();
    private static readonly PlacementRule s_door = new DoorPlacementRule();
    private static readonly PlacementRule s_property = new PropertyPlacementRule();

    public static PlacementRule GetRule(GridObjectData data) => data switch
    {
        FloorData => s_floor,
        WallData => s_wall,
        DoorData => s_door,
        PropertyData => s_property,
        _ => throw new ArgumentOutOfRangeException(nameof(data), data, null),
    };

    /// <summary>Finds out where the item would be placed if the player dropped it now, and whether that is possible.</summary>
    /// <param name="world">Grid of the house.</param>
    /// <param name="gridObject">Item to be placed.</param>
    /// <param name="pointer">Cell under the middle of the item. May be outside the grid.</param>
    /// <param name="facing">Rotation of the item.</param>
    public PlacementResult Evaluate(WorldGrid world, GridObjectItem gridObject, GridPoint pointer, Facing facing)
    {
        if (!gridObject.Data.CanRotate) facing = Facing.Top;
        GridPoint cell = FindCell(world, gridObject, AdjustPointer(world, pointer), facing);
        PropertyItem? container = FindContainer(world, gridObject, cell, facing);
        bool isValid = container is not null || CanStandAt(world, gridObject, cell, facing);
        return new PlacementResult(isValid, cell, facing, container);
    }

    /// <summary>Corrects the cell under the pointer to the one that the player means.</summary>
    protected virtual GridPoint AdjustPointer(WorldGrid world, GridPoint pointer) => pointer;

    /// <summary>The furniture on which the item would stand, or null.</summary>
    protected virtual PropertyItem? FindContainer(WorldGrid world, GridObjectItem gridObject, GridPoint cell, Facing facing) => null;

    /// <summary>Whether the item can be placed on the grid there, not on other furniture.</summary>
    protected abstract bool CanStandAt(WorldGrid world, GridObjectItem gridObject, GridPoint cell, Facing facing);

    /// <summary>Whether a cell is floor inside the outer walls.</summary>
    protected static bool IsFloor(WorldGrid world, GridPoint cell) =>
        world.area.IsInside(cell) && world.area[cell] is { IsValid: true, IsExtension: false, IsEdge: false };

    /// <summary>
    /// The lower left cell for an item whose middle is at the pointer. It is limited to the grid: a sofa pushed against an outer
    /// wall is placed along it, and a wall can be dropped on the front of the back wall, which is drawn above the grid.
    /// </summary>
    private static GridPoint FindCell(WorldGrid world, GridObjectItem gridObject, GridPoint pointer, Facing facing)
    {
        GridPoint bound = gridObject.Data.gridSize.Rotate(facing).bound;
        int outerWall = gridObject is PropertyItem && world.area[default].IsEdge ? 1 : 0;
        return new GridPoint(
            Limit(pointer.x - bound.x / 2, bound.x, world.area.size.x),
            Limit(pointer.y - bound.y / 2, bound.y, world.area.size.y));

        // Not Math.Clamp, which refuses an item that is larger than the grid.
        int Limit(int start, int length, int gridLength) => Math.Max(outerWall, Math.Min(start, gridLength - outerWall - length));
    }
}

/// <summary>
/// Result of <see cref="PlacementRule.Evaluate"/>. The container is the furniture on which the item would stand, or null.
/// </summary>
public readonly record struct PlacementResult(bool valid, GridPoint cell, Facing facing, PropertyItem? container = null);

/// <summary>Rule for floors. A new floor replaces the old one, unless that is the same kind with the same rotation.</summary>
internal sealed class BasicPlacementRule : PlacementRule
{
    protected override bool CanStandAt(WorldGrid world, GridObjectItem gridObject, GridPoint cell, Facing facing) =>
        IsFloor(world, cell) && (world[GridLayer.Floor, cell] is not { } old || old.Data != gridObject.Data || old.Facing != facing);
}

/// <summary>
/// Rule for walls. An inner wall needs a free cell. A new wall can also replace another inner wall or a part of the back wall,
/// which are seen from the front. Of the other outer walls only the tops are visible, so they can't be replaced.
/// </summary>
internal sealed class WallPlacementRule : PlacementRule
{
    protected override bool CanStandAt(WorldGrid world, GridObjectItem gridObject, GridPoint cell, Facing facing)
    {
        GridObjectItem? existing = world.GetGroundObject(cell);
        bool isSameKind = existing != gridObject && existing?.Data == gridObject.Data;
        if (isSameKind || world.SupportsDoor(cell)) return false;
        if (world.area[cell].IsEdge) return world.IsBackWall(cell);

        return IsFloor(world, cell)
            && existing is null or WallItem
            && cell != world.playerCell
            && !world.Doorways.Contains(cell);
    }
}

/// <summary>Rule for doors. A door is put into an inner wall that continues at both sides of it.</summary>
internal sealed class DoorPlacementRule : PlacementRule
{
    public static bool Fits(WorldGrid world, GridObjectItem door, GridPoint cell, Facing facing)
    {
        var data = (DoorData)door.Data;
        return data.gridSize.Rotate(facing).CellsFrom(cell).All(IsWallWithoutOtherDoor)
            && data.SidesAt(cell, facing).All(side => world[GridLayer.Wall, side] is not null);

        bool IsWallWithoutOtherDoor(GridPoint doorCell) =>
            world[GridLayer.Wall, doorCell] is { IsLock: false }
            && (world.GetDoor(doorCell) is not { } other || other == door);
    }

    /// <summary>If the pointer is on the front of a wall or on a door, returns the cell on which that object stands.</summary>
    protected override GridPoint AdjustPointer(WorldGrid world, GridPoint pointer) =>
        world[GridLayer.Wall, pointer] is null && world.GetObjectAt(pointer) is (WallItem or DoorItem) and { Cell.y: var objectRow }
            ? pointer with { y = objectRow }
            : pointer;

    protected override bool CanStandAt(WorldGrid world, GridObjectItem gridObject, GridPoint cell, Facing facing) =>
        Fits(world, gridObject, cell, facing);
}

/// <summary>Rule for <see cref="PropertyItem"/>, which is furniture. It stands on the floor, or with all its cells on one table.</summary>
internal sealed class PropertyPlacementRule : PlacementRule
{
    protected override PropertyItem? FindContainer(WorldGrid world, GridObjectItem gridObject, GridPoint cell, Facing facing)
    {
        if (gridObject.Data is PropertyData { isContainer: true } or PropertyData { isCarpet: true }) return null;
        if (world.GetContainerAt(cell) is not { } table || table == gridObject) return null;

        HashSet<GridPoint> surface = [.. table.Surface];
        bool fits = gridObject.Data.gridSize.Rotate(facing).CellsFrom(cell)
            .All(ground => surface.Contains(ground) && (world.GetObjectOnTable(ground) is not { } other || other == gridObject));
        return fits ? table : null;
    }

    protected override bool CanStandAt(WorldGrid world, GridObjectItem gridObject, GridPoint cell, Facing facing)
    {
        bool isCarpet = gridObject.Data is PropertyData { isCarpet: true };
        GridSize size = gridObject.Data.gridSize.Rotate(facing);
        bool isSmall = !isCarpet && size is { bound.y: 1, height: <= 1 }; // one row deep, and flat
        return size.CellsFrom(cell).All(IsSuitable);

        bool IsSuitable(GridPoint ground) =>
            IsFloor(world, ground)
            && (isCarpet ? IsFreeForCarpet(ground) : IsFreeForFurniture(ground))
            && !(isSmall && IsCoveredByTable(ground));

        bool IsFreeForCarpet(GridPoint ground) =>
            !world.IsOccupiedBy(ground, GridLayer.Wall) && (world.GetCarpet(ground) is not { } other || other == gridObject);

        // A small item dropped there is meant for the table, not for the floor behind it.
        bool IsCoveredByTable(GridPoint ground) =>
            world.Objects.OfType<PropertyItem>().Any(other => other.propertyData.isContainer && other.Covers(ground));

        bool IsFreeForFurniture(GridPoint ground) =>
            ground != world.playerCell
            && !world.Doorways.Contains(ground)
            && (world.GetGroundObject(ground) is not { } other || other == gridObject);
    }
}
