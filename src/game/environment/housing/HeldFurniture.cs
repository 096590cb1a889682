using System.Numerics;
using core;
using item;
using localization;

namespace environment;

/// <summary>
/// An item that the player is about to place. A preview shows its target cells, and whether it fits there. The item itself stays
/// where it was, in the room or in the bag, until it is placed, so nothing is lost if the player is interrupted.
/// </summary>
public sealed class HeldFurniture
{
    private readonly GridObjectMapHandler _views;
    private readonly WorldGrid _world;
    private readonly PlacementRule _rule;

    // Copy of the item for the preview, its view, and the marks below it.
    private readonly HouseItem _copy;
    private readonly GridObjectBehaviour _view;
    private readonly Sprite _cells = new() { Layer = Layer.Ground, Order = 3 };
    private GridPoint _pointer;
    private Facing _facing;

    /// <param name="views">Shows the grid.</param>
    /// <param name="thing">The item. It may be on this grid, or in the bag or the storage.</param>
    public HeldFurniture(GridObjectMapHandler views, HouseItem thing)
    {
        (_views, _world, Thing) = (views, views.World, thing);
        _rule = PlacementRule.GetRule(thing.Data);
        _copy = (HouseItem)ItemDatabase.CreateItem(thing.Data, thing.Quality)!;
        _view = views.ShowApart(_copy);
        _view.ExpectTurns(_world);
        _view.Object.AddChild("cells").Add(_cells);
        PreloadMarks();
        views.SetVisible(thing, false);
        _facing = thing.Facing;
        GridPoint bound = thing.Size.bound;
        UpdatePreview(thing.Cell + new GridPoint(bound.x / 2, bound.y / 2));
    }

    public HouseItem Thing { get; }

    /// <summary>Where the item would be placed now, and whether that is possible.</summary>
    public PlacementResult Result { get; private set; }

    /// <summary>Why the item can't be placed there, or null if it can.</summary>
    internal LocalizeString? Refusal { get; private set; }

    /// <summary>The target cells in world units. The corner is the lower left one.</summary>
    public Rect Ground => new(_world.area[Result.cell].position, new Vector2(Bound.x, Bound.y) * _world.area.cellSize);

    /// <summary>Height of the item's picture above its front edge, in world units.</summary>
    public float Height => Thing.Data.gridSize.height * _world.area.cellSize + Ground.Height;

    /// <summary>Whether the item would stand in front of a door of the house. Floors and carpets may lie there.</summary>
    private bool IsInDoorway =>
        _copy.Layer is not (GridLayer.Floor or GridLayer.Carpet) && _copy.Size.CellsFrom(_copy.Cell).Any(_world.Doorways.Contains);

    private GridPoint Bound => Thing.Data.gridSize.Rotate(Result.facing).bound;

    /// <summary>Moves the middle of the item to this point. Does nothing while the point stays in the same cell.</summary>
    public void MoveTo(Vector2 point)
    {
        GridPoint pointer = _world.area.WorldToCell(point);
        if (pointer != _pointer) UpdatePreview(pointer);
    }

    public void MoveBy(GridPoint cells) => UpdatePreview(Result.cell + cells + new GridPoint(Bound.x / 2, Bound.y / 2));

    /// <summary>Moves the item to the free position nearest to this point, or to the point itself if there is none.</summary>
    public void MoveNear(Vector2 point)
    {
        GridPoint middle = _world.area.WorldToCell(point);
        foreach (GridPoint pointer in _world.area.Points.OrderBy(cell => cell.DistanceTo(middle)).ThenByDescending(static cell => cell.x))
        {
            if (!_rule.Evaluate(_world, Thing, pointer, _facing).valid) continue;
            UpdatePreview(pointer);
            return;
        }
        UpdatePreview(middle);
    }

    public void Rotate() => Rotate((Facing)(((int)_facing + 1) % 4));

    public void Rotate(Facing facing)
    {
        _facing = facing;
        UpdatePreview(_pointer);
    }

    /// <summary>
    /// Places the item. Returns false if it doesn't fit. A floor or wall that it replaces is put away for the player.
    /// </summary>
    public bool PutDown()
    {
        if (!Result.valid) return false;

        GridObjectItem? old = Thing is FloorItem or WallItem ? _world[Thing.Layer, Result.cell] : null;
        bool isPartOfHouse = old is { IsLock: true };
        if (isPartOfHouse) old!.IsLock = false; // unlocked, so that it can be replaced
        bool isDone = Thing.World is null ? PlaceNew() : _world.Move(Thing, Result.cell, Result.facing, Result.container);
        if (isPartOfHouse) (isDone ? Thing : old!).IsLock = true;
        if (isDone && old is not null && old != Thing) SystemLocator.InventorySystem.StoreItem(old);
        return isDone;
    }

    /// <summary>Removes the preview. Call this both after placing the item and to cancel.</summary>
    public void Release()
    {
        _view.Object.Destroy();
        ItemDatabase.ReleaseItem(_copy);
        _views.SetVisible(Thing, true);
        if (_views.IsRunning) _views.OnPlayerIndexChange(_world.playerCell);
    }

    // Doesn't take the item out of the bag: HouseFloor does that when the item appears on the grid.
    private bool PlaceNew()
    {
        (Thing.Facing, Thing.Parent) = (Result.facing, Result.container);
        return _world.Place(Thing, Result.cell);
    }

    private void UpdatePreview(GridPoint pointer)
    {
        _pointer = pointer;
        Result = _rule.Evaluate(_world, Thing, pointer, _facing);
        (_copy.Cell, _copy.Facing, _copy.Parent) = (Result.cell, Result.facing, Result.container);
        Refusal = Result.valid ? null
            : Thing is DoorItem ? HomeTexts.WallFirst
            : IsInDoorway ? HomeTexts.KeepDoorwayFree
            : HomeTexts.NoRoom;
        _view.RefreshRender(_world);
        _view.Hold(Result.valid);
        _views.OnPlayerIndexChange(_world.playerCell, _copy);
        Mark();
    }

    /// <summary>Marks the target cells.</summary>
    private void Mark()
    {
        _cells.Picture = MarksFor(Bound, Result.valid);
        _cells.Object.Position = new Vector3(_world.area[Result.cell].position, 0);
    }

    /// <summary>
    /// Preloads the marks for all rotations. Otherwise those of the old rotation would be visible for a moment after turning.
    /// </summary>
    private void PreloadMarks()
    {
        IEnumerable<Picture> marks =
            from side in Enum.GetValues<Facing>()
            from fits in (bool[])[true, false]
            select MarksFor(Thing.Data.gridSize.Rotate(side).bound, fits);
        Stage stage = _views.Stage;
        stage.Pictures.Prepare(marks, stage.World.View.PixelsPerUnit / engine.WorldDrawable.DrawingUnits).LogFailure(stage.Log);
    }

    private Picture MarksFor(GridPoint bound, bool fits)
    {
        PictureStore pictures = _views.Stage.Pictures;
        Picture mark = pictures.Get(fits ? "places/home/floor/cell-free" : "places/home/floor/cell-taken");
        var tiles = new Tile[bound.x, bound.y];
        for (int i = 0; i < tiles.Length; i++) tiles[i % bound.x, i / bound.x] = new Tile(mark);
        Vector2 size = new Vector2(bound.x, bound.y) * WalkMap.Cell;
        return pictures.FromTiles($"{mark.Name} {bound.x} x {bound.y}", new Rect(0, -size.Y, size.X, size.Y), tiles);
    }
}
