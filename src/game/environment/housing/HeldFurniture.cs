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

    // Copy of the item for the preview, its view, and the markers of the target cells.
    private readonly HouseItem _copy;
    private readonly GridObjectBehaviour _view;
    private readonly Sprite _cellMarkers = new() { Layer = Layer.Ground, Order = 3 };
    private GridPoint _pointer;
    private Facing _facing;

    /// <param name="views">Shows the grid.</param>
    /// <param name="item">The item. It may be on this grid, or in the bag or the storage.</param>
    public HeldFurniture(GridObjectMapHandler views, HouseItem item)
    {
        _views = views;
        _world = views.World;
        Item = item;
        _rule = PlacementRule.GetRule(item.Data);
        _copy = (HouseItem)ItemDatabase.CreateItem(item.Data, item.Quality)!;
        _view = views.ShowPreview(_copy);
        _view.PreloadRotations(_world);
        _view.Object.AddChild("cell markers").Add(_cellMarkers);
        PreloadCellMarkers();
        views.SetVisible(item, isVisible: false);
        _facing = item.Facing;
        GridPoint bound = item.Size.bound;
        UpdatePreview(item.Cell + new GridPoint(bound.x / 2, bound.y / 2));
    }

    public HouseItem Item { get; }

    /// <summary>Where the item would be placed now, and whether that is possible.</summary>
    public PlacementResult Result { get; private set; }

    /// <summary>Why the item can't be placed there, or null if it can.</summary>
    internal LocalizeString? Refusal { get; private set; }

    /// <summary>The target cells in world units. The corner is the lower left one.</summary>
    public Rect Ground => new(_world.area[Result.cell].position, new Vector2(Bound.x, Bound.y) * _world.area.cellSize);

    /// <summary>Height of the item's picture above its front edge, in world units.</summary>
    public float Height => Item.Data.gridSize.height * _world.area.cellSize + Ground.Height;

    /// <summary>Whether the item would stand in front of a door of the house. Floors and carpets may lie there.</summary>
    private bool IsInDoorway =>
        _copy.Layer is not (GridLayer.Floor or GridLayer.Carpet) && _copy.Size.CellsFrom(_copy.Cell).Any(_world.Doorways.Contains);

    private GridPoint Bound => Item.Data.gridSize.Rotate(Result.facing).bound;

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
        GridPoint center = _world.area.WorldToCell(point);
        foreach (GridPoint pointer in _world.area.Points.OrderBy(cell => cell.DistanceTo(center)).ThenByDescending(static cell => cell.x))
        {
            if (!_rule.Evaluate(_world, Item, pointer, _facing).valid) continue;
            UpdatePreview(pointer);
            return;
        }
        UpdatePreview(center);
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
    public bool TryPlace()
    {
        if (!Result.valid) return false;

        GridObjectItem? replaced = Item is FloorItem or WallItem ? _world[Item.Layer, Result.cell] : null;
        bool isPartOfHouse = replaced is { IsLock: true };
        if (isPartOfHouse) replaced!.IsLock = false; // unlocked, so that it can be replaced
        bool isDone = Item.World is null ? PlaceNew() : _world.Move(Item, Result.cell, Result.facing, Result.container);
        if (isPartOfHouse) (isDone ? Item : replaced!).IsLock = true;
        if (isDone && replaced is not null && replaced != Item) SystemLocator.InventorySystem.StoreItem(replaced);
        return isDone;
    }

    /// <summary>Removes the preview. Call this both after placing the item and to cancel.</summary>
    public void Release()
    {
        _view.Object.Destroy();
        ItemDatabase.ReleaseItem(_copy);
        _views.SetVisible(Item, isVisible: true);
        if (_views.IsRunning) _views.OnPlayerIndexChange(_world.playerCell);
    }

    // Doesn't take the item out of the bag: HouseFloor does that when the item appears on the grid.
    private bool PlaceNew()
    {
        Item.Facing = Result.facing;
        Item.Parent = Result.container;
        return _world.Place(Item, Result.cell);
    }

    private void UpdatePreview(GridPoint pointer)
    {
        _pointer = pointer;
        Result = _rule.Evaluate(_world, Item, pointer, _facing);
        _copy.Cell = Result.cell;
        _copy.Facing = Result.facing;
        _copy.Parent = Result.container;
        Refusal = Result.valid ? null : GetRefusal();
        _view.RefreshRender(_world);
        _view.ShowAsHeld(Result.valid);
        _views.OnPlayerIndexChange(_world.playerCell, _copy);
        UpdateCellMarkers();
    }

    private LocalizeString GetRefusal()
    {
        if (Item is DoorItem) return HomeTexts.DoorNeedsWall;

        return IsInDoorway ? HomeTexts.KeepDoorwayFree : HomeTexts.NoRoom;
    }

    private void UpdateCellMarkers()
    {
        _cellMarkers.Picture = GetCellMarkers(Bound, Result.valid);
        _cellMarkers.Object.Position = new Vector3(_world.area[Result.cell].position, 0);
    }

    /// <summary>
    /// Preloads the markers for all rotations. Otherwise those of the old rotation would be visible for a moment after turning.
    /// </summary>
    private void PreloadCellMarkers()
    {
        IEnumerable<Picture> markers =
            from side in Enum.GetValues<Facing>()
            from fits in (bool[])[true, false]
            select GetCellMarkers(Item.Data.gridSize.Rotate(side).bound, fits);
        Stage stage = _views.Stage;
        stage.Pictures.Prepare(markers, stage.World.View.PixelsPerUnit / WorldDrawable.DrawingUnits).LogFailure(stage.Log);
    }

    private Picture GetCellMarkers(GridPoint bound, bool fits)
    {
        PictureStore pictures = _views.Stage.Pictures;
        Picture marker = pictures.Get(fits ? "places/home/floor/cell-free" : "places/home/floor/cell-taken");
        var tiles = new Tile[bound.x, bound.y];
        for (int i = 0; i < tiles.Length; i++) tiles[i % bound.x, i / bound.x] = new Tile(marker);
        Vector2 size = new Vector2(bound.x, bound.y) * WalkMap.CellSize;
        return pictures.FromTiles($"{marker.Name} {bound.x} x {bound.y}", new Rect(0, -size.Y, size.X, size.Y), tiles);
    }
}
