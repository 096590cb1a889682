using System.Numerics;
using actor;
using core;

namespace environment;

/// <summary>
/// Lets her live with what stands on the grid of the place she is in: she walks where the player taps, uses furniture,
/// and is seen behind walls. What all of it looks like is up to the <see cref="GridObjectMapHandler"/>.
/// </summary>
/// <param name="views">What she sees of it.</param>
/// <param name="paths">The ways through the place, if they lead around what stands there. A map that was drawn by hand stays.</param>
public sealed class WorldGridMapHandler(GridObjectMapHandler views, PathGrid? paths) : Component
{
    private const float ArmsLength = 2;

    private readonly WorldGrid _world = views.World;
    private GridPoint? _lastPlayerCell;
    private SceneObject? _colliders;

    public GridObjectMapHandler Views => views;
    public WorldGrid World => _world;

    private static IPlayerActor Player => GLOBAL.Player;
    private static Vector2 Door => GLOBAL.CurrentScene.gatesDic.Values.First();

    /// <summary>Looks at the whole place again.</summary>
    public void HardLoad()
    {
        views.HardLoad();
        Refresh();
    }

    /// <summary>Looks only for what has come and gone since last time.</summary>
    public void SoftLoad()
    {
        bool isAboutWays = !_world.pendingAdded.Concat(_world.pendingRemoved).All(static thing => thing is FloorItem);
        views.SoftLoad();
        if (isAboutWays) Refresh();
    }

    /// <summary>She steps out while the room is furnished: there she stands in nobody's way.</summary>
    public void LetHerOut()
    {
        Player.Despawn();
        _world.playerCell = null;
        views.OnPlayerIndexChange(her: null);
    }

    /// <summary>She is back where she was, or as near to it as she gets from the door now.</summary>
    public void LetHerIn()
    {
        Player.Spawn();
        _lastPlayerCell = null;
        if (IsRunning && paths?.IsReachable(Door, Player.Position) == false) ClimbOut(paths);
    }

    /// <summary>Lets her use it: at once where it is near, else she walks there first.</summary>
    public void Use(PropertyItem furniture) => Use(furniture, MiddleOf(furniture));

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
        if (_world.area.IsInside(cell)) StepOn(cell);
        PlayerCellChangedEvent.Raise(cell, this);
    }

    protected override void OnDisable()
    {
        SystemLocator.InputService.RemoveTapListener(OnWorldTap);
        if (SystemLocator.EnvironmentSystem.MapHandler == this) SystemLocator.EnvironmentSystem.MapHandler = null;
        Player.EnableTapWalk();
    }

    private void StepOn(GridPoint cell)
    {
        if (paths?.IsWalkable(Player.Position) == false && Player.Locomotion is { IsWalkingPath: false }) ClimbOut(paths);
        _world.playerCell = cell;
        views.OnPlayerIndexChange(cell);
    }

    /// <summary>She has woken up, or come in, where a wardrobe stands now.</summary>
    private static void ClimbOut(PathGrid paths)
    {
        Vector2 her = Player.Position, door = Door;
        Vector2[] free = [.. paths.FreePlaces.OrderBy(place => Vector2.DistanceSquared(place, her))];
        if (free.Length > 0) Player.Position = free.FirstOrDefault(place => paths.IsReachable(door, place), free[0]);
    }

    private void OnWorldTap(Vector2 point)
    {
        Vector2 ground = GLOBAL.CurrentScene.GroundAt(point);
        GridObjectItem? tapped = _world.GetObjectAt(_world.area.WorldToCell(point));
        if (tapped is IInteractable { IsUsable: true } furniture) Use(furniture, MiddleOf(tapped));
        else Player.Locomotion?.MoveTo(ground, canInterrupted: true);
    }

    private static void Use(IInteractable furniture, Vector2 place)
    {
        if (Vector2.Distance(Player.Position, place) < ArmsLength) furniture.Interact();
        else Player.Locomotion?.MoveTo(place, canInterrupted: true, furniture.Interact);
    }

    /// <summary>The middle of the floor that it takes. The middle of what one sees would lead her behind a high bed.</summary>
    private Vector2 MiddleOf(GridObjectItem thing) =>
        _world.area[thing.Cell].position + new Vector2(thing.Size.bound.x, thing.Size.bound.y) * _world.area.cellSize / 2;

    private void Refresh()
    {
        RefreshCollidersAndPath();
        _lastPlayerCell = null; // she may stand before another thing now, or behind another wall
    }

    private void RefreshCollidersAndPath()
    {
        if (paths is null) return;

        paths.ResetFromWorldGrid(_world);
        _colliders?.Destroy();
        _colliders = Object.AddChild("colliders");
        _colliders.Position = new Vector3(_world.area.origin, 0);
        _colliders.Add(new Wall(WalkMap.Of(paths).ToWalls()));
    }
}
