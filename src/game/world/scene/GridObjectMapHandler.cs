namespace environment;

/// <summary>Shows all that stands on a place's grid, each thing with a view of its own.</summary>
public sealed class GridObjectMapHandler(WorldGrid world) : Component
{
    // Walls this near hide her: so many columns to each side, counted with her own, and so many rows before her.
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
        // First what has gone: the same piece may have come back as something else.
        foreach (GridObjectItem gone in world.pendingRemoved) Hide(gone);
        foreach (GridObjectItem thing in world.pendingAdded) Show(thing);
        Finish();
    }

    /// <summary>She stands in this cell: one can see through the walls before her.</summary>
    public void OnPlayerIndexChange(GridPoint her)
    {
        foreach (GridObjectBehaviour view in _views.Values)
        {
            if (view is WallBehaviour wall) wall.IsSeeThrough = Hides(wall.GridObject.Cell, her);
        }
    }

    protected override void OnCreate() => HardLoad();

    private static bool Hides(GridPoint wall, GridPoint her) =>
        Math.Abs(wall.x - her.x) < sizeViewPlayer.x && wall.y <= her.y && wall.y > her.y - sizeViewPlayer.y;

    private void Show(GridObjectItem thing)
    {
        if (thing.World == world && !_views.ContainsKey(thing) && MakeView(thing) is { } view)
        {
            _views.Add(thing, Object.AddChild(thing.Data.name).Add(view));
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
        foreach (GridObjectBehaviour view in _views.Values) view.RefreshRender(world);
    }

    private static GridObjectBehaviour? MakeView(GridObjectItem thing) => thing switch
    {
        FloorItem floor => new FloorBehaviour(floor),
        WallItem { IsLock: true } => null, // the walls around a place are part of its picture
        WallItem wall => new WallBehaviour(wall),
        PropertyItem furniture => new PropertyBehaviour(furniture),
        PlantInstance plant => new PlantBehaviour(plant),
        _ => throw new ArgumentOutOfRangeException(nameof(thing), thing, null),
    };
}
