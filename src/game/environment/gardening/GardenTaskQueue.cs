using System.Collections;
using System.Numerics;
using actor;
using core;
using item;
using userInterface;

namespace environment;

/// <summary>
/// Queue of gardening tasks. The player character walks to each bed and does the work there; the cell is marked until then. If
/// something else makes her walk away, the queue is cleared.
/// </summary>
/// <param name="garden">Grid with the beds.</param>
/// <param name="standPositions">Positions where the player character can stand, in world units.</param>
internal sealed class GardenTaskQueue(WorldGrid garden, IReadOnlyList<Vector2> standPositions) : Component
{
    // Distance from the middle of a cell at which the player character works in it. This and the following lengths are in world
    // units.
    private const float WorkDistance = 1.3f;

    // Added to the distance of positions in front of a cell, where the player character would hide the plant.
    private const float FrontPenalty = 1.5f;

    // Weight of the distance that the player character has to walk when a working position is chosen.
    private const float WalkWeight = 0.1f;

    // Within this distance of a cell, the player character works without another step. More than any working distance.
    private const float ReachDistance = 3;

    private const float ArrivalTolerance = 0.3f;

    // Timeout for the working animation, which is a little shorter. If it hasn't ended by then, something has interrupted it.
    private const float WorkTimeoutSeconds = 1.5f;

    // Delay before the harvest is shown. Until then, the player can start another task.
    private const float SecondsToHarvestPopUp = 1.5f;

    private readonly Gardener _gardener = new(garden);
    private readonly List<GardenTask> _tasks = [];
    private double _endedAt;

    /// <summary>Whether there are tasks left.</summary>
    public bool HasTasks => _tasks.Count > 0;

    /// <summary>Middle of the cell of the last task, or the player character's position if there are no tasks.</summary>
    public Vector2 LastTarget => _tasks is [.., var last] ? garden.CenterOf(last.Cell) : Player.Position;

    /// <summary>The tool for the last task, or null.</summary>
    public ToolData? Tool => _tasks is [.., { SeedOrTool: ToolData tool }] ? tool : null;

    private static IPlayerActor Player => GLOBAL.Player;

    /// <param name="seedOrTool">Seed or tool.</param>
    /// <param name="cell">Target cell.</param>
    /// <param name="plant">Plant in this cell, or null.</param>
    public void Add(ItemData seedOrTool, GridPoint cell, PlantBehaviour? plant)
    {
        var task = new GardenTask(seedOrTool, cell, plant, new GardenMarker(Object, garden.area[cell]));
        plant?.HasTask = true;
        _tasks.Add(task);
        if (_tasks.Count == 1) Run(RunTasks());
    }

    /// <summary>Whether a seed can be sown there. The tasks in the queue need seeds and room, too.</summary>
    public bool CanSow(ItemData seed, GridPoint cell) => _gardener.HasRoomForPlant(cell) && HasSpare(seed) && !HasTaskNear(cell);

    /// <summary>Whether there is a task for this cell or one of its neighbours.</summary>
    public bool HasTaskNear(GridPoint cell) =>
        _tasks.Exists(task => Math.Abs(task.Cell.x - cell.x) <= 1 && Math.Abs(task.Cell.y - cell.y) <= 1);

    /// <summary>Whether the bag has more of these seeds than the tasks in the queue need.</summary>
    public bool HasSpare(ItemData seed)
    {
        int count = 0;
        foreach (InventorySlot slot in SystemLocator.InventorySystem.BagSlots)
        {
            if (slot.DataId == seed.id) count += slot.Count;
        }
        return count > _tasks.Count(task => task.SeedOrTool == seed);
    }

    private IEnumerator RunTasks()
    {
        try
        {
            while (_tasks is [var task, ..])
            {
                Vector2 position = FindWorkPosition(task.Cell);
                yield return Wait.Until(IsScreenFree);
                yield return Player.Walk(position);
                yield return Wait.Until(IsScreenFree);
                if (GLOBAL.App.BlocksPlayer || Vector2.Distance(Player.Position, position) > ArrivalTolerance) yield break;

                yield return RunTask(task);
                if (!task.IsDone) yield break;

                _tasks.RemoveAt(0);
                task.End();
                _gardener.ApplyTask(task.SeedOrTool, task.Cell);
            }
        }
        finally
        {
            _tasks.ForEach(static task => task.End());
            _tasks.Clear();
            _endedAt = Stage.Now;
            if (_gardener.HasHarvest) SystemLocator.UISystem.RunWhenFree(_gardener.ShowHarvest, CanShowHarvest);
        }
    }

    /// <summary>
    /// Whether the harvest can be shown: there are no tasks left and the player character stands still, perhaps in another place
    /// by now. While she walks to a door it is not shown, since a cutscene may start behind it.
    /// </summary>
    private bool CanShowHarvest() =>
        _tasks.Count == 0
        && Stage.Now >= _endedAt + SecondsToHarvestPopUp
        && !GLOBAL.IsPlayerBusy
        && !Stage.Input.IsPressed
        && Player.Locomotion?.Velocity == Vector2.Zero;

    /// <summary>Whether no screen, such as the phone, is open.</summary>
    private bool IsScreenFree() => !Stage.Canvases.HasOpenScreen;

    private IEnumerator RunTask(GardenTask task)
    {
        _gardener.PlayStartSound(task.SeedOrTool);
        if (task.SeedOrTool is ToolData tool) task.Marker.Show(tool, Player.Position);
        double end = Stage.Now + WorkTimeoutSeconds;
        Player.WalkTo(garden.CenterOf(task.Cell), () => task.IsDone = true, playAction: true, stopDistance: ReachDistance);
        while (!task.IsDone && Stage.Now < end) yield return null;
    }

    /// <summary>The best position for working in this cell.</summary>
    private Vector2 FindWorkPosition(GridPoint cell)
    {
        Vector2 center = garden.CenterOf(cell);
        Vector2 player = Player.Position;
        return standPositions.MinBy(position =>
        {
            float distanceError = MathF.Abs(Vector2.Distance(position, center) - WorkDistance);
            float frontPenalty = position.Y < center.Y ? FrontPenalty : 0;
            return distanceError + frontPenalty + WalkWeight * Vector2.Distance(position, player);
        });
    }

    private sealed record GardenTask(ItemData SeedOrTool, GridPoint Cell, PlantBehaviour? Plant, GardenMarker Marker)
    {
        public bool IsDone { get; set; }

        public void End()
        {
            Marker.Destroy();
            Plant?.HasTask = false;
        }
    }
}
