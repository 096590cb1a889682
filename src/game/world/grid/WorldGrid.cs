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

    // What stands on the ground, by each cell that it takes.
    private readonly Dictionary<GridPoint, GridObjectItem> _primary = [];

    /// <summary>Whoever wrote the record; only carried along.</summary>
    public int userId { get; } = userId;
    public GridArea area { get; } = area;

    /// <summary>Where she stands: nothing is put on her feet.</summary>
    public GridPoint playerCell { get; set; }

    // For the views: what has come and gone since they last looked, and whether anything has.
    public List<GridObjectItem> pendingAdded { get; } = [];
    public List<GridObjectItem> pendingRemoved { get; } = [];
    public bool changed { get; set; } = true;

    public event Action<GridObjectItem>? ObjectAdded;
    public event Action<GridObjectItem>? ObjectRemoved;

    public IReadOnlyCollection<GridObjectItem> Objects => _objects.Values;

    public GridObjectItem? this[GridLayer layer, GridPoint cell] => _objects.GetValueOrDefault(new GridCellKey(layer, cell));

    /// <summary>
    /// Puts it down. The same thing once more on the same cell changes nothing; another one of its sort makes room,
    /// unless it cannot be taken away.
    /// </summary>
    public void Place(GridObjectItem gridObject, GridPoint cell)
    {
        if (!area.IsInside(cell)) throw new ArgumentOutOfRangeException(nameof(cell), cell, null);
        GridObjectItem? old = this[gridObject.Layer, cell];
        if (IItem.IsSameItem(old, gridObject)) return;
        if (old is not null && !Remove(old, processRelease: true)) return;

        (gridObject.World, gridObject.Cell) = (this, cell);
        _objects.Add(gridObject.Key, gridObject);
        foreach (GridPoint taken in GroundOf(gridObject)) _primary[taken] = gridObject;

        changed = true;
        pendingAdded.Add(gridObject);
        ObjectAdded.Tell(gridObject, Stage.Current.Log);
    }

    /// <summary>
    /// Takes it away, or answers false: it may be locked, carry other things or not stand here. Who only lifts it, to put
    /// it down elsewhere, does not ask for <paramref name="processRelease"/>.
    /// </summary>
    public bool Remove(GridObjectItem gridObject, bool processRelease)
    {
        if (gridObject.IsLock || gridObject != this[gridObject.Layer, gridObject.Cell] || CarriesAnything(gridObject)) return false;

        _objects.Remove(gridObject.Key);
        foreach (GridPoint taken in GroundOf(gridObject))
        {
            if (_primary.GetValueOrDefault(taken) == gridObject) _primary.Remove(taken);
        }

        changed = true;
        if (processRelease) HandBack(gridObject);
        return true;
    }

    /// <summary>What she touches here: the thing in front. What stands on a table comes before all else.</summary>
    public GridObjectItem? GetObjectAt(GridPoint cell) => !area.IsInside(cell) || !area[cell].IsValid ? null : Objects
        .Where(thing => CanBeTouched(thing) && thing.Covers(cell))
        .MinBy(static thing => (thing.Layer != GridLayer.Container, thing.Cell.y));

    /// <summary>The furniture whose top is seen here, if it carries things.</summary>
    public PropertyItem? GetContainerAt(GridPoint cell) =>
        Objects.OfType<PropertyItem>().Where(table => table.Surface.Contains(cell)).MinBy(static table => table.Cell.y);

    /// <summary>Whether something of these sorts stands here on the ground.</summary>
    public bool IsOccupiedBy(GridPoint cell, params ReadOnlySpan<GridLayer> layers) =>
        _primary.TryGetValue(cell, out GridObjectItem? thing) && layers.Contains(thing.Layer);

    public bool IsCarpetAt(GridPoint cell) =>
        _primary.GetValueOrDefault(cell) is PropertyItem { propertyData.isCarpet: true };

    private void HandBack(GridObjectItem gridObject)
    {
        gridObject.ForgetPlace();
        pendingRemoved.Add(gridObject);
        ObjectRemoved.Tell(gridObject, Stage.Current.Log);
    }

    private bool CarriesAnything(GridObjectItem table) => Objects.Any(thing => thing.Parent == table);

    // What lies flat or grows is not touched by way of the grid, and the walls around a place never are.
    private bool CanBeTouched(GridObjectItem thing) => thing.Layer switch
    {
        GridLayer.Floor or GridLayer.Plant => false,
        GridLayer.Wall => !area[thing.Cell].IsEdge,
        _ => true,
    };

    private IEnumerable<GridPoint> GroundOf(GridObjectItem thing) =>
        thing.Layer is GridLayer.Floor or GridLayer.Container ? [] : thing.Size.CellsFrom(thing.Cell).Where(area.IsInside);
}
