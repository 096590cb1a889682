using System.Collections;
using System.Numerics;
using actor;
using core;
using item;
using userInterface;

namespace environment;

/// <summary>
/// Queue of gardening tasks. The player character walks to each bed and does the work there; the cell is marked until then. If
/// something else makes her walk away, all tasks are dropped.
/// </summary>
/// <param name="garden">Grid with the beds.</param>
/// <param name="standPositions">Positions where the player character can stand, in world units.</param>
internal sealed class GardenChores(WorldGrid garden, IReadOnlyList<Vector2> standPositions) : Component
{
    // Working distance from the middle of a cell. In front of it the player character would hide the plant, so these positions
    // count as farther away by FrontPenalty. In world units.
    private const float WorkDistance = 1.3f;
    private const float FrontPenalty = 1.5f;
    private const float StopDistance = 3;
    private const float ArrivalTolerance = 0.3f;

    // Timeout for the working animation, which is a little shorter. If it hasn't ended by then, something has interrupted it.
    private const float WorkTimeoutSeconds = 1.5f;

    // Delay before the harvest is shown. Until then, the player can start another task.
    private const float SecondsToHarvestPopUp = 1.5f;

    private readonly Gardener _gardener = new(garden);
    private readonly List<Chore> _chores = [];
    private double _endedAt;

    /// <summary>Whether there are tasks left.</summary>
    public bool HasTasks => _chores.Count > 0;

    /// <summary>Where the player character will be after the last task.</summary>
    public Vector2 Goal => _chores is [.., var last] ? garden.CenterOf(last.Cell) : Player.Position;

    /// <summary>The tool for the last of the chores, or null.</summary>
    public ToolData? Tool => _chores is [.., { SeedOrTool: ToolData tool }] ? tool : null;

    private static IPlayerActor Player => GLOBAL.Player;

    /// <param name="seedOrTool">Seed or tool.</param>
    /// <param name="cell">Target cell.</param>
    /// <param name="plant">Plant in this cell, or null.</param>
    public void Add(ItemData seedOrTool, GridPoint cell, PlantBehaviour? plant)
    {
        var chore = new Chore(seedOrTool, cell, plant, new GardenMark(Object, garden.area[cell]));
        plant?.HasTask = true;
        _chores.Add(chore);
        if (_chores.Count == 1) Run(RunTasks());
    }

    /// <summary>Whether a seed can be sown there. The tasks in the queue need seeds and room, too.</summary>
    public bool CanSow(ItemData seed, GridPoint cell) => _gardener.IsFree(cell) && HasSpare(seed) && !HasTaskNear(cell);

    /// <summary>Whether there is a task for this cell or one of its neighbours.</summary>
    public bool HasTaskNear(GridPoint cell) =>
        _chores.Exists(chore => Math.Abs(chore.Cell.x - cell.x) <= 1 && Math.Abs(chore.Cell.y - cell.y) <= 1);

    private IEnumerator RunTasks()
    {
        try
        {
            while (_chores is [var chore, ..])
            {
                Vector2 position = FindWorkPosition(chore.Cell);
                yield return Wait.Until(IsScreenFree);
                yield return Player.Walk(position);
                yield return Wait.Until(IsScreenFree);
                if (GLOBAL.App.IsBusy || Vector2.Distance(Player.Position, position) > ArrivalTolerance) yield break;

                yield return RunTask(chore);
                if (!chore.IsDone) yield break;

                _chores.RemoveAt(0);
                chore.End();
                _gardener.ApplyTask(chore.SeedOrTool, chore.Cell);
            }
        }
        finally
        {
            _chores.ForEach(static chore => chore.End());
            _chores.Clear();
            _endedAt = Stage.Current.Now;
            if (_gardener.HasHarvest) SystemLocator.UISystem.RunWhenFree(_gardener.ShowHarvest, CanShowHarvest);
        }
    }

    /// <summary>Whether the bag has more of these seeds than the tasks in the queue need.</summary>
    public bool HasSpare(ItemData seed)
    {
        int count = 0;
        foreach (InventorySlot slot in SystemLocator.InventorySystem.BagSlots)
        {
            if (slot.DataId == seed.id) count += slot.Count;
        }
        return count > _chores.Count(chore => chore.SeedOrTool == seed);
    }

    /// <summary>
    /// Whether the harvest can be shown: there are no tasks left and the player character stands still, perhaps in another place
    /// by now. While she walks to a door it is not shown, since a cutscene may start behind it.
    /// </summary>
    private bool CanShowHarvest() => _chores.Count == 0 && Stage.Current.Now >= _endedAt + SecondsToHarvestPopUp
        && !TalkInteraction.IsPlayerBusy && !Stage.Current.Input.IsPressed && Player.Locomotion?.Velocity == Vector2.Zero;

    /// <summary>False while a screen such as the phone is open.</summary>
    private bool IsScreenFree() => !Stage.Canvases.HasOpenScreen;

    private IEnumerator RunTask(Chore chore)
    {
        _gardener.PlayStartSound(chore.SeedOrTool);
        if (chore.SeedOrTool is ToolData tool) chore.Marker.Show(tool, Player.Position);
        double end = Stage.Now + WorkTimeoutSeconds;
        Player.WalkTo(garden.CenterOf(chore.Cell), () => chore.IsDone = true, playAction: true, stopDistance: StopDistance);
        while (!chore.IsDone && Stage.Now < end) yield return null;
    }

    /// <summary>The best position for working in this cell.</summary>
    private Vector2 FindWorkPosition(GridPoint cell)
    {
        Vector2 center = garden.CenterOf(cell), player = Player.Position;
        return standPositions.MinBy(position =>
        {
            float detour = MathF.Abs(Vector2.Distance(position, center) - WorkDistance) + (position.Y < center.Y ? FrontPenalty : 0);
            return detour + Vector2.Distance(position, player) / 10;
        });
    }

    private sealed record Chore(ItemData SeedOrTool, GridPoint Cell, PlantBehaviour? Plant, GardenMark Marker)
    {
        public bool IsDone { get; set; }

        public void End()
        {
            Marker.Destroy();
            Plant?.HasTask = false;
        }
    }
}
