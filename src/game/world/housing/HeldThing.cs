using System.Numerics;
using core;
using item;

namespace environment;

/// <summary>
/// Something that she holds over the place where she is. One sees where it would stand, and whether it can. Until she puts
/// it down it is still where it was, in the room or in her bag: whatever comes between, nothing is lost.
/// </summary>
public sealed class HeldThing
{
    private readonly GridObjectMapHandler _views;
    private readonly WorldGrid _world;
    private readonly PlacementRule _rule;

    // What one sees in her hands, and the marks under it.
    private readonly HouseItem _double;
    private readonly GridObjectBehaviour _view;
    private readonly Sprite _cells = new() { Layer = Layer.Ground, Order = 3 };
    private GridPoint _pointer;
    private Facing _facing;

    /// <param name="views">Shows the place.</param>
    /// <param name="thing">Stands there, or comes from elsewhere.</param>
    public HeldThing(GridObjectMapHandler views, HouseItem thing)
    {
        (_views, _world, Thing) = (views, views.World, thing);
        _rule = PlacementRule.GetRule(thing.Data);
        _double = (HouseItem)ItemDatabase.CreateItem(thing.Data, thing.Quality)!;
        _view = views.ShowApart(_double);
        _view.ExpectTurns(_world);
        _view.Object.AddChild("cells").Add(_cells);
        ExpectMarks();
        views.SetVisible(thing, false);
        _facing = thing.Facing;
        GridPoint bound = thing.Size.bound;
        Look(thing.Cell + new GridPoint(bound.x / 2, bound.y / 2));
    }

    public HouseItem Thing { get; }

    /// <summary>What would become of it if she put it down now.</summary>
    public PlacementResult Result { get; private set; }

    /// <summary>The cells that it would take, in the world. The corner is the lower left one.</summary>
    public Rect Ground => new(_world.area[Result.cell].position, new Vector2(Bound.x, Bound.y) * _world.area.cellSize);

    /// <summary>How high one sees it over its front edge, in the world.</summary>
    public float Height => Thing.Data.gridSize.height * _world.area.cellSize + Ground.Height;

    private GridPoint Bound => Thing.Data.gridSize.Rotate(Result.facing).bound;

    /// <summary>Holds it with its middle over this point. As long as that lies in the same cell, this costs nothing.</summary>
    public void MoveTo(Vector2 point)
    {
        GridPoint pointer = _world.area.WorldToCell(point);
        if (pointer != _pointer) Look(pointer);
    }

    /// <summary>Moves it by so many cells.</summary>
    public void MoveBy(GridPoint cells) => Look(Result.cell + cells + new GridPoint(Bound.x / 2, Bound.y / 2));

    /// <summary>Finds a place where it can stand, as near to this point as there is one.</summary>
    public void MoveNear(Vector2 point)
    {
        GridPoint middle = _world.area.WorldToCell(point);
        foreach (GridPoint pointer in _world.area.Points.OrderBy(cell => cell.DistanceTo(middle)).ThenByDescending(static cell => cell.x))
        {
            if (!_rule.Evaluate(_world, Thing, pointer, _facing).valid) continue;
            Look(pointer);
            return;
        }
        Look(middle);
    }

    public void Turn() => Turn((Facing)(((int)_facing + 1) % 4));

    public void Turn(Facing facing)
    {
        _facing = facing;
        Look(_pointer);
    }

    /// <summary>Leaves it here, if it can stand here. What has to make room for it comes back to her.</summary>
    public bool PutDown()
    {
        if (!Result.valid) return false;

        GridObjectItem? old = Thing is FloorItem or WallItem ? _world[Thing.Layer, Result.cell] : null;
        bool isPartOfHouse = old is { IsLock: true };
        if (isPartOfHouse) old!.IsLock = false; // new boards go over the old ones
        bool isDone = Thing.World is null ? PutUp() : _world.Move(Thing, Result.cell, Result.facing, Result.container);
        if (isPartOfHouse) (isDone ? Thing : old!).IsLock = true;
        if (isDone && old is not null && old != Thing) SystemLocator.InventorySystem.PutAway(old);
        return isDone;
    }

    /// <summary>Her hands are empty again.</summary>
    public void LetGo()
    {
        _view.Object.Destroy();
        ItemDatabase.ReleaseItem(_double);
        _views.SetVisible(Thing, true);
        if (_views.IsRunning) _views.OnPlayerIndexChange(_world.playerCell);
    }

    // It leaves her bag by itself: the HouseFloor takes out whatever has come to stand in the house.
    private bool PutUp()
    {
        (Thing.Facing, Thing.Parent) = (Result.facing, Result.container);
        return _world.Place(Thing, Result.cell);
    }

    private void Look(GridPoint pointer)
    {
        _pointer = pointer;
        Result = _rule.Evaluate(_world, Thing, pointer, _facing);
        (_double.Cell, _double.Facing, _double.Parent) = (Result.cell, Result.facing, Result.container);
        _view.RefreshRender(_world);
        _view.Hold(Result.valid);
        _views.OnPlayerIndexChange(_world.playerCell, _double);
        Mark();
    }

    /// <summary>Lays a mark under each cell that it would take.</summary>
    private void Mark()
    {
        _cells.Picture = MarksFor(Bound, Result.valid);
        _cells.Object.Position = new Vector3(_world.area[Result.cell].position, 0);
    }

    /// <summary>She may turn it: has the marks for all its sides drawn, as those of the last one would stick out under the next.</summary>
    private void ExpectMarks()
    {
        IEnumerable<Picture> marks =
            from side in Enum.GetValues<Facing>()
            from fits in (bool[])[true, false]
            select MarksFor(Thing.Data.gridSize.Rotate(side).bound, fits);
        Stage stage = _views.Stage;
        stage.Pictures.Prepare(marks, stage.World.View.PixelsPerUnit / engine.Thing.DrawingUnits).LogFailure(stage.Log);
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
