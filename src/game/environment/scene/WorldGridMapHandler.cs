using System.Numerics;
using actor;
using core;

namespace environment;

/// <summary>
/// Lets the player character move among the items on the current place's grid: she walks to where the player taps, uses
/// furniture, and stays visible behind walls. Also updates paths and collisions. <see cref="GridObjectMapHandler"/> shows the
/// items.
/// </summary>
/// <param name="views">Shows the grid.</param>
/// <param name="paths">Path grid to update when items change. Null if the place has a fixed map.</param>
public sealed class WorldGridMapHandler(GridObjectMapHandler views, PathGrid? paths) : Component
{
    private const float UseDistance = 2;

    private readonly WorldGrid _world = views.World;
    private GridPoint? _lastPlayerCell;
    private SceneObject? _colliders;

    public GridObjectMapHandler Views => views;
    public WorldGrid World => _world;

    private static IPlayerActor Player => GLOBAL.Player;
    private static Vector2 DoorPosition => GLOBAL.CurrentScene.gatesDic.Values.First();

    /// <summary>Updates everything from the grid.</summary>
    public void HardLoad()
    {
        views.HardLoad();
        Refresh();
    }

    /// <summary>Updates everything that has changed since the last call.</summary>
    public void SoftLoad()
    {
        bool affectsPaths = !_world.pendingAdded.Concat(_world.pendingRemoved).All(static gridObject => gridObject is FloorItem);
        views.SoftLoad();
        if (affectsPaths) Refresh();
    }

    /// <summary>Removes the player character while the player furnishes the room, so that she doesn't block a cell.</summary>
    public void RemovePlayer()
    {
        Player.Despawn();
        _world.playerCell = null;
        views.OnPlayerIndexChange(playerCell: null);
    }

    /// <summary>
    /// Puts the player character back where she was. If the door can't be reached from there any more, she is moved to the
    /// nearest position from which it can.
    /// </summary>
    public void RestorePlayer()
    {
        Player.Spawn();
        _lastPlayerCell = null;
        if (IsRunning && paths?.IsReachable(DoorPosition, Player.Position) == false) MoveToFreePosition(paths);
    }

    /// <summary>Uses a piece of furniture. If it isn't near, the player character walks there first.</summary>
    public void Use(PropertyItem furniture) => Use(furniture, CenterOf(furniture));

    protected override void OnCreate() => RefreshCollidersAndPath();

    protected override void OnEnable()
    {
        Player.DisableTapWalk();
        SystemLocator.EnvironmentSystem.MapHandler = this;
        SystemLocator.InputService.AddTapListener(OnWorldTap);
    }

    protected override void OnUpdate()
    {
        if (Player.SceneObject is not { IsActive: true }) return;

        GridPoint cell = _world.area.WorldToCell(Player.Position);
        if (cell == _lastPlayerCell) return;

        _lastPlayerCell = cell;
        if (_world.area.IsInside(cell)) OnPlayerEnteredCell(cell);
        PlayerCellChangedEvent.Raise(cell, this);
    }

    protected override void OnDisable()
    {
        SystemLocator.InputService.RemoveTapListener(OnWorldTap);
        if (SystemLocator.EnvironmentSystem.MapHandler == this) SystemLocator.EnvironmentSystem.MapHandler = null;
        Player.EnableTapWalk();
    }

    private void OnPlayerEnteredCell(GridPoint cell)
    {
        if (paths?.IsWalkable(Player.Position) == false && Player.Locomotion is { IsWalkingPath: false }) MoveToFreePosition(paths);
        _world.playerCell = cell;
        views.OnPlayerIndexChange(cell);
    }

    /// <summary>
    /// Moves the player character to the nearest free position that is connected to the door or, if there is none, to the nearest
    /// free one. Needed if furniture now stands where she has woken up or come in.
    /// </summary>
    private static void MoveToFreePosition(PathGrid paths)
    {
        Vector2 playerPosition = Player.Position, door = DoorPosition;
        Vector2[] free = [.. paths.FreeCellCenters.OrderBy(position => Vector2.DistanceSquared(position, playerPosition))];
        if (free.Length > 0) Player.Position = free.FirstOrDefault(position => paths.IsReachable(door, position), free[0]);
    }

    private void OnWorldTap(Vector2 point)
    {
        Vector2 ground = GLOBAL.CurrentScene.GetWalkTarget(point);
        GridObjectItem? tapped = _world.GetObjectAt(_world.area.WorldToCell(point));
        if (tapped is IInteractable { IsUsable: true } furniture) Use(furniture, CenterOf(tapped));
        else Player.Locomotion?.MoveTo(TalkSpotFinder.BesidePeople(ground), canInterrupted: true);
    }

    private static void Use(IInteractable furniture, Vector2 position)
    {
        if (Vector2.Distance(Player.Position, position) < UseDistance) furniture.Interact();
        else Player.Locomotion?.MoveTo(position, canInterrupted: true, furniture.Interact);
    }

    /// <summary>
    /// Middle of the cells that the item takes. Towards the middle of its picture, the player character would walk behind a high
    /// bed.
    /// </summary>
    private Vector2 CenterOf(GridObjectItem gridObject) =>
        _world.area[gridObject.Cell].position + new Vector2(gridObject.Size.bound.x, gridObject.Size.bound.y) * _world.area.cellSize / 2;

    private void Refresh()
    {
        RefreshCollidersAndPath();
        _lastPlayerCell = null; // evaluate the player's cell again
    }

    private void RefreshCollidersAndPath()
    {
        if (paths is null) return;

        paths.ResetFromWorldGrid(_world);
        _colliders?.Destroy();
        _colliders = Object.AddChild("colliders");
        _colliders.Position = new Vector3(_world.area.origin, 0);
        _colliders.Add(new Wall(WalkMap.FromPathGrid(paths).ToWalls()));
    }
}
