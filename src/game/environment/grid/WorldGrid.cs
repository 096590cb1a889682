using System.Numerics;
using item;

namespace environment;

/// <summary>
/// All items that are placed on the grid of a place. An item is identified by its layer and the lower left of its cells. The grid
/// is kept while the place is not loaded. <see cref="GridObjectMapHandler"/> shows it, and <see cref="WorldGridJsonCodec"/> saves
/// it.
/// </summary>
public sealed class WorldGrid(int userId, GridArea area)
{
    private readonly Dictionary<GridCellKey, GridObjectItem> _objects = [];

    // Lookup by cell: items on the ground, carpets, and doors.
    private readonly Dictionary<GridPoint, GridObjectItem> _groundObjects = [], _carpets = [], _doors = [];

    /// <summary>Number that is carried over from save to save. Not used by the game.</summary>
    public int userId { get; } = userId;
    public GridArea area { get; } = area;

    /// <summary>The player character's cell. Only floors and carpets can be placed there. Null while she is not in the room.</summary>
    public GridPoint? playerCell { get; set; }

    /// <summary>Cells in front of the doors of the place. Only floors and carpets can be placed there.</summary>
    public IReadOnlySet<GridPoint> Doorways { get; set; } = new HashSet<GridPoint>();

    // Items placed and removed since the views were last updated.
    public List<GridObjectItem> pendingAdded { get; } = [];
    public List<GridObjectItem> pendingRemoved { get; } = [];

    /// <summary>Whether the views have to be updated. Also true if an item has only changed its look, such as a watered plant.</summary>
    public bool changed { get; set; } = true;

    public event Action<GridObjectItem>? ObjectAdded;
    public event Action<GridObjectItem>? ObjectRemoved;

    public IReadOnlyCollection<GridObjectItem> Objects => _objects.Values;

    /// <summary>Middle of a cell in world units.</summary>
    public Vector2 CenterOf(GridPoint cell) => area[cell].position + new Vector2(area.cellSize / 2);

    public GridObjectItem? this[GridLayer layer, GridPoint cell] => _objects.GetValueOrDefault(new GridCellKey(layer, cell));

    /// <summary>
    /// Places an item, and removes the one with the same layer and lower left cell. Returns false if that can't be removed, or if it
    /// is the same kind of item with the same rotation.
    /// </summary>
    public bool Place(GridObjectItem gridObject, GridPoint cell)
    {
        if (!area.IsInside(cell)) throw new ArgumentOutOfRangeException(nameof(cell), cell, null);
        GridObjectItem? old = this[gridObject.Layer, cell];
        if (IItem.IsSameItem(old, gridObject) && old!.Facing == gridObject.Facing) return false;
        if (old is not null && !Remove(old, processRelease: true)) return false;

        gridObject.World = this;
        gridObject.Cell = cell;
        _objects.Add(gridObject.Key, gridObject);
        foreach (GridPoint groundCell in GetGroundCells(gridObject)) GetLookup(gridObject.Layer)[groundCell] = gridObject;

        changed = true;
        pendingAdded.Add(gridObject);
        ObjectAdded.RaiseSafely(gridObject, Stage.Current.Log);
        return true;
    }

    /// <summary>
    /// Removes an item. Returns false if it is locked, carries other items, holds a door or is not on this grid.
    /// <paramref name="processRelease"/> is false for an item that is only being moved: then listeners and views are not
    /// notified.
    /// </summary>
    public bool Remove(GridObjectItem gridObject, bool processRelease)
    {
        if (gridObject.IsLock || gridObject != this[gridObject.Layer, gridObject.Cell] || SupportsAnything(gridObject)) return false;

        _objects.Remove(gridObject.Key);
        Dictionary<GridPoint, GridObjectItem> lookup = GetLookup(gridObject.Layer);
        foreach (GridPoint groundCell in GetGroundCells(gridObject))
        {
            if (lookup.GetValueOrDefault(groundCell) == gridObject) lookup.Remove(groundCell);
        }

        changed = true;
        if (processRelease) FinishRemoval(gridObject);
        return true;
    }

    /// <summary>
    /// Moves or rotates an item within the grid. If that fails, it returns false and leaves the item where it was.
    /// </summary>
    public bool Move(GridObjectItem gridObject, GridPoint cell, Facing facing, PropertyItem? parent)
    {
        GridPoint oldCell = gridObject.Cell;
        Facing oldFacing = gridObject.Facing;
        PropertyItem? oldParent = gridObject.Parent;
        if (!Remove(gridObject, processRelease: false)) return false;

        if (PlaceOn(parent, cell, facing)) return true;

        PlaceOn(oldParent, oldCell, oldFacing);
        return false;

        bool PlaceOn(PropertyItem? newParent, GridPoint newCell, Facing newFacing)
        {
            gridObject.Parent = newParent;
            gridObject.Facing = newFacing;
            return Place(gridObject, newCell);
        }
    }

    /// <summary>Whether the item can be removed: it is not locked, no items lie in it or stand on it, and it holds no door.</summary>
    public bool IsRemovable(GridObjectItem gridObject) => !gridObject.IsLock && !SupportsAnything(gridObject);

    /// <summary>
    /// The item that a tap on this cell means, or null. Items on a table come first and carpets last; among the others, the
    /// frontmost one. Also works above the grid, where the picture of a wardrobe in the last row may end.
    /// </summary>
    public GridObjectItem? GetObjectAt(GridPoint cell)
    {
        if (area.IsInside(cell) && !area[cell].IsValid) return null;

        return Objects.Where(gridObject => IsTappable(gridObject) && gridObject.Covers(cell)).MinBy(static gridObject =>
        {
            // Compared from left to right. False comes before true.
            GridLayer layer = gridObject.Layer;
            return (layer != GridLayer.Container, layer == GridLayer.Carpet, gridObject.Cell.y, layer != GridLayer.Door);
        });
    }

    /// <summary>The furniture whose top covers this cell, if items can stand on it.</summary>
    public PropertyItem? GetContainerAt(GridPoint cell) =>
        Objects.OfType<PropertyItem>().Where(table => table.Surface.Contains(cell)).MinBy(static table => table.Cell.y);

    /// <summary>The wall, the plant or the piece of furniture in this cell, or null. Ignores carpets and what stands on a table.</summary>
    public GridObjectItem? GetGroundObject(GridPoint cell) => _groundObjects.GetValueOrDefault(cell);

    public GridObjectItem? GetCarpet(GridPoint cell) => _carpets.GetValueOrDefault(cell);

    /// <summary>The door in this cell, or null.</summary>
    public DoorItem? GetDoor(GridPoint cell) => (DoorItem?)_doors.GetValueOrDefault(cell);

    /// <summary>Whether there is a door in this cell, or beside it in the same wall.</summary>
    public bool SupportsDoor(GridPoint cell) =>
        _doors.ContainsKey(cell) || _doors.Values.Any(door => ((DoorData)door.Data).SidesAt(door.Cell, door.Facing).Contains(cell));

    /// <summary>The item that stands on a table in this cell, or null.</summary>
    public GridObjectItem? GetObjectOnTable(GridPoint cell) =>
        Objects.FirstOrDefault(gridObject =>
            gridObject.Layer == GridLayer.Container && gridObject.Size.CellsFrom(gridObject.Cell).Contains(cell));

    /// <summary>Whether the cell belongs to the back wall, the only outer wall that is seen from the front.</summary>
    public bool IsBackWall(GridPoint cell) => cell.y == area.size.y - 1 && cell.x > 0 && cell.x < area.size.x - 1 && area[cell].IsEdge;

    /// <summary>Whether the item on the ground in this cell is in one of these layers.</summary>
    public bool IsOccupiedBy(GridPoint cell, params ReadOnlySpan<GridLayer> layers) =>
        GetGroundObject(cell) is { } gridObject && layers.Contains(gridObject.Layer);

    /// <summary>Whether there is a carpet in this cell with nothing on it.</summary>
    public bool IsCarpetAt(GridPoint cell) => _carpets.ContainsKey(cell) && !_groundObjects.ContainsKey(cell);

    private void FinishRemoval(GridObjectItem gridObject)
    {
        gridObject.ClearPlacement();
        pendingRemoved.Add(gridObject);
        ObjectRemoved.RaiseSafely(gridObject, Stage.Current.Log);
    }

    private bool SupportsAnything(GridObjectItem gridObject) =>
        gridObject.Layer == GridLayer.Wall ? SupportsDoor(gridObject.Cell) : Objects.Any(other => other.Parent == gridObject);

    // Floors can't be tapped, plants handle taps themselves, and outer walls don't react.
    private bool IsTappable(GridObjectItem gridObject) => gridObject.Layer switch
    {
        GridLayer.Floor or GridLayer.Plant => false,
        GridLayer.Wall => !area[gridObject.Cell].IsEdge,
        _ => true,
    };

    private Dictionary<GridPoint, GridObjectItem> GetLookup(GridLayer layer) => layer switch
    {
        GridLayer.Carpet => _carpets,
        GridLayer.Door => _doors,
        _ => _groundObjects,
    };

    private IEnumerable<GridPoint> GetGroundCells(GridObjectItem gridObject) =>
        gridObject.Layer is GridLayer.Floor or GridLayer.Container ? [] : gridObject.Size.CellsFrom(gridObject.Cell).Where(area.IsInside);
}
