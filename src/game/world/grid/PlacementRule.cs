namespace environment;

/// <summary>
/// Says where in her house a thing may stand. There is one rule for each sort: ask <see cref="GetRule"/>. What is being moved
/// still stands in its old place meanwhile, and is not in its own way.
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

    /// <summary>Looks what would become of the thing if it were let go here.</summary>
    /// <param name="world">The place.</param>
    /// <param name="thing">What she holds.</param>
    /// <param name="pointer">The cell under the middle of it; perhaps beyond the place.</param>
    /// <param name="facing">How it is turned.</param>
    public PlacementResult Evaluate(WorldGrid world, GridObjectItem thing, GridPoint pointer, Facing facing)
    {
        if (!thing.Data.CanRotate) facing = Facing.Top;
        GridPoint cell = FindCell(world, thing, Aim(world, pointer), facing);
        PropertyItem? container = FindContainer(world, thing, cell, facing);
        return new PlacementResult(container is not null || IsFree(world, thing, cell, facing), cell, facing, container);
    }

    /// <summary>The cell that she means when she points at this one.</summary>
    protected virtual GridPoint Aim(WorldGrid world, GridPoint pointer) => pointer;

    /// <summary>The table that it would stand on, if it fits on one.</summary>
    protected virtual PropertyItem? FindContainer(WorldGrid world, GridObjectItem thing, GridPoint cell, Facing facing) => null;

    /// <summary>Whether it can stand on the floor there.</summary>
    protected abstract bool IsFree(WorldGrid world, GridObjectItem thing, GridPoint cell, Facing facing);

    /// <summary>Whether a cell is floor, and not the edge of the place.</summary>
    protected static bool IsFloor(WorldGrid world, GridPoint cell) =>
        world.area.IsInside(cell) && world.area[cell] is { IsValid: true, IsExtension: false, IsEdge: false };

    /// <summary>
    /// The lower left cell that it would take. The pointer is over its middle, but it never leaves the place: who pushes a
    /// sofa towards the wall wants it to stand there, and boards go where one sees the front of a wall, high above its foot.
    /// </summary>
    private static GridPoint FindCell(WorldGrid world, GridObjectItem thing, GridPoint pointer, Facing facing)
    {
        GridPoint bound = thing.Data.gridSize.Rotate(facing).bound, size = world.area.size;
        int rim = thing is PropertyItem && world.area[default].IsEdge ? 1 : 0;
        return new GridPoint(
            Math.Max(rim, Math.Min(pointer.x - bound.x / 2, size.x - rim - bound.x)),
            Math.Max(rim, Math.Min(pointer.y - bound.y / 2, size.y - rim - bound.y)));
    }
}

/// <summary>What came out of it: the cell and the way it would face, and the table that it would stand on, if any.</summary>
public readonly record struct PlacementResult(bool valid, GridPoint cell, Facing facing, PropertyItem? container = null);

/// <summary>Another floor can be laid over any floor, and the same one turned.</summary>
internal sealed class BasicPlacementRule : PlacementRule
{
    protected override bool IsFree(WorldGrid world, GridObjectItem thing, GridPoint cell, Facing facing) =>
        IsFloor(world, cell) && (world[GridLayer.Floor, cell] is not { } old || old.Data != thing.Data || old.Facing != facing);
}

/// <summary>
/// A wall can stand in the middle of a room. New boards can also go over the front of another wall, and over that of the
/// back wall of the house; all other outer walls only show their tops.
/// </summary>
internal sealed class WallPlacementRule : PlacementRule
{
    protected override bool IsFree(WorldGrid world, GridObjectItem thing, GridPoint cell, Facing facing)
    {
        GridObjectItem? owner = world.GetOwner(cell);
        if ((owner?.Data == thing.Data && owner != thing) || world.HoldsDoor(cell)) return false;
        if (world.area[cell].IsEdge) return world.IsBackWall(cell);
        return IsFloor(world, cell) && owner is null or WallItem && cell != world.playerCell && !world.Doorways.Contains(cell);
    }
}

/// <summary>A door hangs in an inner wall that goes on at both sides of it.</summary>
internal sealed class DoorPlacementRule : PlacementRule
{
    public static bool Fits(WorldGrid world, GridObjectItem door, GridPoint cell, Facing facing)
    {
        return ((DoorData)door.Data).SidesAt(cell, facing).All(at => world[GridLayer.Wall, at] is not null)
            && door.Data.gridSize.Rotate(facing).CellsFrom(cell).All(IsFree);

        bool IsFree(GridPoint at) =>
            world[GridLayer.Wall, at] is { IsLock: false } && (world.GetDoor(at) is not { } other || other == door);
    }

    /// <summary>She may point at the front of a wall, high above its foot, or at the door that hangs there.</summary>
    protected override GridPoint Aim(WorldGrid world, GridPoint pointer) =>
        world[GridLayer.Wall, pointer] is null && world.GetObjectAt(pointer) is (WallItem or DoorItem) and { Cell.y: var foot }
            ? pointer with { y = foot }
            : pointer;

    protected override bool IsFree(WorldGrid world, GridObjectItem thing, GridPoint cell, Facing facing) =>
        Fits(world, thing, cell, facing);
}

/// <summary>Furniture stands on the floor, or all of it on one table.</summary>
internal sealed class PropertyPlacementRule : PlacementRule
{
    protected override PropertyItem? FindContainer(WorldGrid world, GridObjectItem thing, GridPoint cell, Facing facing)
    {
        if (thing.Data is PropertyData { isContainer: true } or PropertyData { isCarpet: true }) return null;
        if (world.GetContainerAt(cell) is not { } table || table == thing) return null;

        HashSet<GridPoint> top = [.. table.Surface];
        bool fits = thing.Data.gridSize.Rotate(facing).CellsFrom(cell)
            .All(taken => top.Contains(taken) && (world.GetStacked(taken) is not { } other || other == thing));
        return fits ? table : null;
    }

    protected override bool IsFree(WorldGrid world, GridObjectItem thing, GridPoint cell, Facing facing)
    {
        bool isCarpet = thing.Data is PropertyData { isCarpet: true };
        GridSize size = thing.Data.gridSize.Rotate(facing);
        bool isSmall = !isCarpet && size is { bound.y: 1, height: <= 1 };
        return size.CellsFrom(cell).All(taken =>
            IsFloor(world, taken) && (isCarpet ? IsFreeForCarpet(taken) : IsFreeForFeet(taken)) && !(isSmall && IsOverTable(taken)));

        bool IsFreeForCarpet(GridPoint taken) =>
            !world.IsOccupiedBy(taken, GridLayer.Wall) && (world.GetCarpet(taken) is not { } other || other == thing);

        // Who lets go of a vase there means the table, and not the floor behind it.
        bool IsOverTable(GridPoint taken) =>
            world.Objects.OfType<PropertyItem>().Any(other => other.propertyData.isContainer && other.Covers(taken));

        bool IsFreeForFeet(GridPoint taken) =>
            taken != world.playerCell && !world.Doorways.Contains(taken) && (world.GetOwner(taken) is not { } other || other == thing);
    }
}
