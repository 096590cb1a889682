namespace environment;

/// <summary>Shows the items on a place's grid, each with a view of its own.</summary>
/// <param name="world">The grid.</param>
/// <param name="house">
/// Initial room of a house that can be furnished, or null. Floors that are still the same need no view, since the picture of the
/// place shows them. Outer walls need none either, except the back wall of such a house.
/// </param>
public sealed class GridObjectMapHandler(WorldGrid world, PlaceRoom? house = null) : Component
{
    // A wall is made transparent if it is less than this many columns beside the player character or a held item, and less than
    // this many rows in front.
    private static readonly GridPoint sizeViewPlayer = new(3, 6);

    private readonly Dictionary<GridObjectItem, GridObjectBehaviour> _views = [];

    public WorldGrid World => world;

    /// <summary>The view of an item, or null if the picture of the place shows it.</summary>
    public GridObjectBehaviour? this[GridObjectItem gridObject] => _views.GetValueOrDefault(gridObject);

    /// <summary>Updates all views from the grid. Items that are still there keep their view.</summary>
    public void HardLoad()
    {
        foreach (GridObjectItem removed in _views.Keys.Except(world.Objects).ToArray()) Hide(removed);
        foreach (GridObjectItem gridObject in world.Objects) Show(gridObject);
        FinishUpdate();
    }

    /// <summary>Updates the views from the changes since the last call.</summary>
    public void SoftLoad()
    {
        // Old views are removed first. Items are pooled, so a removed one may have come back as another item, and an added one
        // may only have been moved.
        foreach (GridObjectItem removed in world.pendingRemoved) Hide(removed);
        foreach (GridObjectItem gridObject in world.pendingAdded) Hide(gridObject);
        foreach (GridObjectItem gridObject in world.pendingAdded) Show(gridObject);
        FinishUpdate();
    }

    /// <summary>Makes walls transparent that hide the player character or the held item.</summary>
    public void OnPlayerIndexChange(GridPoint? playerCell, HouseItem? held = null)
    {
        foreach (GridObjectBehaviour view in _views.Values)
        {
            if (view.GridObject is not (WallItem or DoorItem { IsSideways: false })) continue; // a doorstep hides nothing

            GridPoint wall = view.GridObject.Cell;
            bool hidesPlayer = playerCell is { } cell && Hides(wall, cell, width: 1);
            bool hidesHeld = held is not null && Hides(wall, held.Cell, held.Size.bound.x);
            bool joinsHeld = held is WallItem && held.Cell.y == wall.y; // the player must see how they join
            view.IsSeeThrough = hidesPlayer || (hidesHeld && !joinsHeld);
        }
    }

    /// <summary>Shows or hides an item. It is hidden while the player holds its preview.</summary>
    public void SetVisible(GridObjectItem gridObject, bool isVisible)
    {
        if (_views.TryGetValue(gridObject, out GridObjectBehaviour? view)) view.Object.IsActive = isVisible;
    }

    /// <summary>Creates a view for an item that is not on this grid, such as a preview.</summary>
    public GridObjectBehaviour ShowPreview(GridObjectItem gridObject) => Object.AddChild(gridObject.Data.name).Add(CreateView(gridObject)!);

    protected override void OnCreate() => HardLoad();

    /// <summary>Whether a wall hides something with this lower left cell, and this width in cells.</summary>
    private static bool Hides(GridPoint wall, GridPoint corner, int width)
    {
        bool isInFront = wall.y <= corner.y && wall.y > corner.y - sizeViewPlayer.y;
        int lastColumn = corner.x + width - 1;
        return isInFront && wall.x > corner.x - sizeViewPlayer.x && wall.x < lastColumn + sizeViewPlayer.x;
    }

    private void Show(GridObjectItem gridObject)
    {
        if (gridObject.World != world || _views.ContainsKey(gridObject)) return;
        if (CreateView(gridObject) is not { } view) return;

        _views.Add(gridObject, Object.AddChild(gridObject.Data.name).Add(view));
        view.RefreshRender(world);
    }

    private void Hide(GridObjectItem gridObject)
    {
        if (_views.Remove(gridObject, out GridObjectBehaviour? view)) view.Object.Destroy();
    }

    private void FinishUpdate()
    {
        world.pendingAdded.Clear();
        world.pendingRemoved.Clear();
        world.changed = false;
        foreach (GridObjectBehaviour view in _views.Values)
        {
            if (view is not FloorBehaviour) view.RefreshRender(world); // floors never change, and are many
        }
    }

    /// <summary>Creates the view for an item, or returns null if the picture of the place shows it already.</summary>
    private GridObjectBehaviour? CreateView(GridObjectItem gridObject) => gridObject switch
    {
        FloorItem { World: not null } floor when house?.Shows(floor) == true => null,
        FloorItem floor => new FloorBehaviour(floor),
        WallItem { IsLock: true } wall when house is null || !world.IsBackWall(wall.Cell) => null,
        WallItem wall => new WallBehaviour(wall),
        DoorItem door => new DoorBehaviour(door),
        PropertyItem furniture => new PropertyBehaviour(furniture),
        PlantInstance plant => new PlantBehaviour(plant),
        _ => throw new ArgumentOutOfRangeException(nameof(gridObject), gridObject, null),
    };
}
