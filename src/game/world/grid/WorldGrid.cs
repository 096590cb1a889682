using System.Numerics;
using item;

namespace environment;

/// <summary>
/// Everything that stands in one place, and in which cells: the front door of this folder. A thing is found by its sort
/// and by the lower left cell that it stands on. A place keeps its grid also while she is elsewhere; views are made from
/// it, and <see cref="WorldGridJsonCodec"/> writes it down.
/// </summary>
public sealed class WorldGrid(int userId, GridArea area)
{
    private readonly Dictionary<GridCellKey, GridObjectItem> _objects = [];

    // What stands on the ground, by each cell that it takes, the carpets that lie under it, and the doors in its walls.
    private readonly Dictionary<GridPoint, GridObjectItem> _primary = [], _carpets = [], _doors = [];

    /// <summary>Whoever wrote the record; only carried along.</summary>
    public int userId { get; } = userId;
    public GridArea area { get; } = area;

    /// <summary>Where she stands: nothing is put on her feet. Null when she is out of the room.</summary>
    public GridPoint? playerCell { get; set; }

    /// <summary>Where people come in and go out: there nothing stands in their way.</summary>
    public IReadOnlySet<GridPoint> Doorways { get; set; } = new HashSet<GridPoint>();

    // For the views: what has come and gone since they last looked, and whether anything has.
    public List<GridObjectItem> pendingAdded { get; } = [];
    public List<GridObjectItem> pendingRemoved { get; } = [];
    public bool changed { get; set; } = true;

    public event Action<GridObjectItem>? ObjectAdded;
    public event Action<GridObjectItem>? ObjectRemoved;

    public IReadOnlyCollection<GridObjectItem> Objects => _objects.Values;

    /// <summary>The middle of a cell in the world.</summary>
    public Vector2 MiddleOf(GridPoint cell) => area[cell].position + new Vector2(area.cellSize / 2);

    public GridObjectItem? this[GridLayer layer, GridPoint cell] => _objects.GetValueOrDefault(new GridCellKey(layer, cell));

    /// <summary>
    /// Puts it down. The same thing once more on the same cell changes nothing, unless it is turned; another one of its sort
    /// makes room, unless it cannot be taken away. False when it has not found a place.
    /// </summary>
    public bool Place(GridObjectItem gridObject, GridPoint cell)
    {
        if (!area.IsInside(cell)) throw new ArgumentOutOfRangeException(nameof(cell), cell, null);
        GridObjectItem? old = this[gridObject.Layer, cell];
        if (IItem.IsSameItem(old, gridObject) && old!.Facing == gridObject.Facing) return false;
        if (old is not null && !Remove(old, processRelease: true)) return false;

        (gridObject.World, gridObject.Cell) = (this, cell);
        _objects.Add(gridObject.Key, gridObject);
        foreach (GridPoint taken in GroundOf(gridObject)) OwnersOf(gridObject.Layer)[taken] = gridObject;

        changed = true;
        pendingAdded.Add(gridObject);
        ObjectAdded.Tell(gridObject, Stage.Current.Log);
        return true;
    }

    /// <summary>
    /// Takes it away, or answers false: it may be locked, carry other things or not stand here. Who only lifts it, to put
    /// it down elsewhere, does not ask for <paramref name="processRelease"/>.
    /// </summary>
    public bool Remove(GridObjectItem gridObject, bool processRelease)
    {
        if (gridObject.IsLock || gridObject != this[gridObject.Layer, gridObject.Cell] || CarriesAnything(gridObject)) return false;

        _objects.Remove(gridObject.Key);
        Dictionary<GridPoint, GridObjectItem> owners = OwnersOf(gridObject.Layer);
        foreach (GridPoint taken in GroundOf(gridObject))
        {
            if (owners.GetValueOrDefault(taken) == gridObject) owners.Remove(taken);
        }

        changed = true;
        if (processRelease) HandBack(gridObject);
        return true;
    }

    /// <summary>
    /// Puts it elsewhere in this place, or turns it. False, and it stands as before, when it cannot leave there or has no
    /// place here.
    /// </summary>
    public bool Move(GridObjectItem gridObject, GridPoint cell, Facing facing, PropertyItem? parent)
    {
        (GridPoint Cell, Facing Facing, PropertyItem? Parent) home = (gridObject.Cell, gridObject.Facing, gridObject.Parent);
        if (!Remove(gridObject, processRelease: false)) return false;

        (gridObject.Facing, gridObject.Parent) = (facing, parent);
        if (Place(gridObject, cell)) return true;

        (gridObject.Facing, gridObject.Parent) = (home.Facing, home.Parent);
        Place(gridObject, home.Cell);
        return false;
    }

    /// <summary>Whether it could be taken away: nothing lies in it or stands on it, and it is no part of the house.</summary>
    public bool IsLoose(GridObjectItem gridObject) => !gridObject.IsLock && !CarriesAnything(gridObject);

    /// <summary>
    /// What she touches here: the thing in front. What stands on a table comes before all else, and a carpet last. A wardrobe
    /// rises over the last row of the place.
    /// </summary>
    public GridObjectItem? GetObjectAt(GridPoint cell) => area.IsInside(cell) && !area[cell].IsValid ? null : Objects
        .Where(thing => CanBeTouched(thing) && thing.Covers(cell))
        .MinBy(static thing =>
            (thing.Layer != GridLayer.Container, thing.Layer == GridLayer.Carpet, thing.Cell.y, thing.Layer != GridLayer.Door));

    /// <summary>The furniture whose top is seen here, if it carries things.</summary>
    public PropertyItem? GetContainerAt(GridPoint cell) =>
        Objects.OfType<PropertyItem>().Where(table => table.Surface.Contains(cell)).MinBy(static table => table.Cell.y);

    /// <summary>What stands here on the ground, not counting carpets.</summary>
    public GridObjectItem? GetOwner(GridPoint cell) => _primary.GetValueOrDefault(cell);

    public GridObjectItem? GetCarpet(GridPoint cell) => _carpets.GetValueOrDefault(cell);

    /// <summary>The door in the wall here: one can walk through it.</summary>
    public DoorItem? GetDoor(GridPoint cell) => (DoorItem?)_doors.GetValueOrDefault(cell);

    /// <summary>Whether a door hangs in the wall here, or beside it.</summary>
    public bool HoldsDoor(GridPoint cell) =>
        _doors.ContainsKey(cell) || _doors.Values.Any(door => ((DoorData)door.Data).SidesAt(door.Cell, door.Facing).Contains(cell));

    /// <summary>What stands on a table, by each cell that it takes there.</summary>
    public GridObjectItem? GetStacked(GridPoint cell) =>
        Objects.FirstOrDefault(thing => thing.Layer == GridLayer.Container && thing.Size.CellsFrom(thing.Cell).Contains(cell));

    /// <summary>Whether the outer wall here shows its front.</summary>
    public bool IsBackWall(GridPoint cell) => cell.y == area.size.y - 1 && cell.x > 0 && cell.x < area.size.x - 1 && area[cell].IsEdge;

    /// <summary>Whether something of these sorts stands here on the ground.</summary>
    public bool IsOccupiedBy(GridPoint cell, params ReadOnlySpan<GridLayer> layers) =>
        GetOwner(cell) is { } thing && layers.Contains(thing.Layer);

    /// <summary>Whether a carpet can be walked on here.</summary>
    public bool IsCarpetAt(GridPoint cell) => _carpets.ContainsKey(cell) && !_primary.ContainsKey(cell);

    private void HandBack(GridObjectItem gridObject)
    {
        gridObject.ForgetPlace();
        pendingRemoved.Add(gridObject);
        ObjectRemoved.Tell(gridObject, Stage.Current.Log);
    }

    private bool CarriesAnything(GridObjectItem thing) =>
        thing.Layer == GridLayer.Wall ? HoldsDoor(thing.Cell) : Objects.Any(other => other.Parent == thing);

    // What lies flat or grows is not touched by way of the grid, and the walls around a place never are.
    private bool CanBeTouched(GridObjectItem thing) => thing.Layer switch
    {
        GridLayer.Floor or GridLayer.Plant => false,
        GridLayer.Wall => !area[thing.Cell].IsEdge,
        _ => true,
    };

    private Dictionary<GridPoint, GridObjectItem> OwnersOf(GridLayer layer) => layer switch
    {
        GridLayer.Carpet => _carpets,
        GridLayer.Door => _doors,
        _ => _primary,
    };

    private IEnumerable<GridPoint> GroundOf(GridObjectItem thing) =>
        thing.Layer is GridLayer.Floor or GridLayer.Container ? [] : thing.Size.CellsFrom(thing.Cell).Where(area.IsInside);
}
