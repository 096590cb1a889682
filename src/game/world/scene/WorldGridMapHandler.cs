using System.Numerics;
using actor;
using core;

namespace environment;

/// <summary>
/// Lets her live with what stands on the grid of the place she is in: she walks where the player taps, uses furniture,
/// and is seen behind walls. What all of it looks like is up to the <see cref="GridObjectMapHandler"/>.
/// </summary>
public sealed class WorldGridMapHandler(WorldGrid world) : Component
{
    private const float ArmsLength = 2;

    private GridObjectMapHandler _views = null!;
    private GridPoint? _lastPlayerCell;

    private static IPlayerActor Player => GLOBAL.Player;

    /// <summary>Looks at the whole place again.</summary>
    public void HardLoad()
    {
        _views.HardLoad();
        Refresh();
    }

    /// <summary>Looks only for what has come and gone since last time.</summary>
    public void SoftLoad()
    {
        _views.SoftLoad();
        Refresh();
    }

    protected override void OnCreate() => _views = Object.Add(new GridObjectMapHandler(world));

    protected override void OnEnable()
    {
        Player.DisableTapWalk();
        SystemLocator.InputService.AddTapListener(OnWorldTap);
    }

    protected override void OnUpdate()
    {
        GridPoint cell = world.area.WorldToCell(Player.Position);
        if (cell == _lastPlayerCell || !world.area.IsInside(cell)) return;

        _lastPlayerCell = world.playerCell = cell;
        _views.OnPlayerIndexChange(cell);
        PlayerCellChangedEvent.Raise(cell, world);
    }

    protected override void OnDisable()
    {
        SystemLocator.InputService.RemoveTapListener(OnWorldTap);
        Player.EnableTapWalk();
    }

    private void OnWorldTap(Vector2 point)
    {
        GridObjectItem? tapped = world.GetObjectAt(world.area.WorldToCell(point));
        if (tapped is IInteractable furniture) Use(furniture, MiddleOf(tapped));
        else Player.Locomotion?.MoveTo(point, canInterrupted: true, onReachDestination: null, onInterrupted: null);
    }

    private static void Use(IInteractable furniture, Vector2 place)
    {
        if (Vector2.Distance(Player.Position, place) < ArmsLength) furniture.Interact();
        else Player.Locomotion?.MoveTo(place, canInterrupted: true, furniture.Interact, onInterrupted: null);
    }

    /// <summary>The middle of what one sees of it.</summary>
    private Vector2 MiddleOf(GridObjectItem thing)
    {
        GridSize size = thing.Size;
        return world.area[thing.Cell].position + new Vector2(size.bound.x, size.bound.y + size.height) * world.area.cellSize / 2;
    }

    // She may stand before another thing now, or behind another wall.
    private void Refresh() => _lastPlayerCell = null;
}
