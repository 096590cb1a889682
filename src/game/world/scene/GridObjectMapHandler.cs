namespace environment;

/// <summary>Shows all that stands on a place's grid, each thing with a view of its own.</summary>
/// <param name="world">The grid.</param>
/// <param name="house">
/// The room of a house that she may change, as it was when she came. What is still like that needs no view: its picture
/// shows it. In all other places that goes for the outer walls.
/// </param>
public sealed class GridObjectMapHandler(WorldGrid world, PlaceRoom? house = null) : Component
{
    // Walls this near hide her, or what she holds: so many columns to each side, counted with the outermost, and so many rows.
    private static readonly GridPoint sizeViewPlayer = new(3, 6);

    private readonly Dictionary<GridObjectItem, GridObjectBehaviour> _views = [];

    public WorldGrid World => world;

    /// <summary>The view of a thing, unless it is part of the place's own picture.</summary>
    public GridObjectBehaviour? this[GridObjectItem thing] => _views.GetValueOrDefault(thing);

    /// <summary>Looks at the whole place again. Whoever still stands there keeps his view.</summary>
    public void HardLoad()
    {
        foreach (GridObjectItem gone in _views.Keys.Except(world.Objects).ToArray()) Hide(gone);
        foreach (GridObjectItem thing in world.Objects) Show(thing);
        Finish();
    }

    /// <summary>Looks only for what has come and gone since last time.</summary>
    public void SoftLoad()
    {
        // First what has gone: the same piece may have come back as something else, or only have been moved.
        foreach (GridObjectItem gone in world.pendingRemoved) Hide(gone);
        foreach (GridObjectItem thing in world.pendingAdded) Hide(thing);
        foreach (GridObjectItem thing in world.pendingAdded) Show(thing);
        Finish();
    }

    /// <summary>
    /// She stands in one cell, and perhaps holds something over others: one can see through the walls before both.
    /// </summary>
    public void OnPlayerIndexChange(GridPoint? her, HouseItem? held = null)
    {
        foreach (GridObjectBehaviour view in _views.Values)
        {
            if (view.GridObject is not (WallItem or DoorItem { IsSideways: false })) continue; // a sill hides nobody
            GridPoint cell = view.GridObject.Cell;
            bool joinsHeld = held is WallItem && held.Cell.y == cell.y; // she has to see how
            view.IsSeeThrough = Hides(cell, her, width: 1) || (!joinsHeld && Hides(cell, held?.Cell, held?.Size.bound.x ?? 1));
        }
    }

    /// <summary>Whether something is seen where it stands. Not while she holds it.</summary>
    public void SetVisible(GridObjectItem thing, bool isVisible)
    {
        if (_views.TryGetValue(thing, out GridObjectBehaviour? view)) view.Object.IsActive = isVisible;
    }

    /// <summary>Makes a view of something that does not stand here, or not yet.</summary>
    public GridObjectBehaviour ShowApart(GridObjectItem thing) => Object.AddChild(thing.Data.name).Add(MakeView(thing)!);

    protected override void OnCreate() => HardLoad();

    private static bool Hides(GridPoint wall, GridPoint? corner, int width) => corner is var (left, front)
        && wall.x > left - sizeViewPlayer.x && wall.x < left + width - 1 + sizeViewPlayer.x
        && wall.y <= front && wall.y > front - sizeViewPlayer.y;

    private void Show(GridObjectItem thing)
    {
        if (thing.World == world && !_views.ContainsKey(thing) && MakeView(thing) is { } view)
        {
            _views.Add(thing, Object.AddChild(thing.Data.name).Add(view));
            view.RefreshRender(world);
        }
    }

    private void Hide(GridObjectItem thing)
    {
        if (_views.Remove(thing, out GridObjectBehaviour? view)) view.Object.Destroy();
    }

    private void Finish()
    {
        world.pendingAdded.Clear();
        world.pendingRemoved.Clear();
        world.changed = false;
        foreach (GridObjectBehaviour view in _views.Values)
        {
            if (view is not FloorBehaviour) view.RefreshRender(world); // a floor never changes, and there may be hundreds
        }
    }

    private GridObjectBehaviour? MakeView(GridObjectItem thing) => thing switch
    {
        FloorItem { World: not null } floor when house?.Shows(floor) == true => null,
        FloorItem floor => new FloorBehaviour(floor),
        WallItem { IsLock: true } wall when house is null || !world.IsBackWall(wall.Cell) => null,
        WallItem wall => new WallBehaviour(wall),
        DoorItem door => new DoorBehaviour(door),
        PropertyItem furniture => new PropertyBehaviour(furniture),
        PlantInstance plant => new PlantBehaviour(plant),
        _ => throw new ArgumentOutOfRangeException(nameof(thing), thing, null),
    };
}
