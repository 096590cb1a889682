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
/// <param name="ground">Positions where the player character can stand, in world units.</param>
internal sealed class GardenChores(WorldGrid garden, IReadOnlyList<Vector2> ground) : Component
{
    // Working distance from the middle of a cell. In front of it the player character would hide the plant, so these positions
    // count as farther away by FrontPenalty. In world units.
    private const float UsualDistance = 1.3f;
    private const float FrontPenalty = 1.5f;
    private const float ArmsLength = 3;
    private const float NearEnough = 0.3f;

    // Timeout for the working animation, which is a little shorter. If it hasn't ended by then, something has interrupted it.
    private const float ActSeconds = 1.5f;

    // Delay before the harvest is shown. Until then, the player can start another task.
    private const float SecondsToHarvestPopUp = 1.5f;

    private readonly Gardener _gardener = new(garden);
    private readonly List<Chore> _chores = [];
    private double _endedAt;

    /// <summary>Whether there are tasks left.</summary>
    public bool IsAtWork => _chores.Count > 0;

    /// <summary>Where the player character will be after the last task.</summary>
    public Vector2 Goal => _chores is [.., var last] ? garden.MiddleOf(last.Cell) : Player.Position;

    /// <summary>The tool for the last of the chores, or null.</summary>
    public ToolData? Tool => _chores is [.., { Thing: ToolData tool }] ? tool : null;

    private static IPlayerActor Player => GLOBAL.Player;

    /// <param name="thing">Seed or tool.</param>
    /// <param name="cell">Target cell.</param>
    /// <param name="plant">Plant in this cell, or null.</param>
    public void Add(ItemData thing, GridPoint cell, PlantBehaviour? plant)
    {
        var chore = new Chore(thing, cell, plant, new GardenMark(Object, garden.area[cell]));
        plant?.IsInHand = true;
        _chores.Add(chore);
        if (_chores.Count == 1) Run(Work());
    }

    /// <summary>Whether a seed can be sown there. The tasks in the queue need seeds and room, too.</summary>
    public bool CanSow(ItemData seed, GridPoint cell) => _gardener.IsFree(cell) && HasSpare(seed) && !IsAskedTo(cell);

    /// <summary>Whether there is a task for this cell or one of its neighbours.</summary>
    public bool IsAskedTo(GridPoint cell) =>
        _chores.Exists(chore => Math.Abs(chore.Cell.x - cell.x) <= 1 && Math.Abs(chore.Cell.y - cell.y) <= 1);

    private IEnumerator Work()
    {
        try
        {
            while (_chores is [var chore, ..])
            {
                Vector2 place = PlaceFor(chore.Cell);
                yield return Wait.Until(IsScreenFree);
                yield return Player.Walk(place);
                yield return Wait.Until(IsScreenFree);
                if (GLOBAL.App.IsBusy || Vector2.Distance(Player.Position, place) > NearEnough) yield break;

                yield return Act(chore);
                if (!chore.IsDone) yield break;

                _chores.RemoveAt(0);
                chore.End();
                _gardener.Use(chore.Thing, chore.Cell);
            }
        }
        finally
        {
            _chores.ForEach(static chore => chore.End());
            _chores.Clear();
            _endedAt = Stage.Current.Now;
            if (_gardener.HasBasket) SystemLocator.UISystem.WhenFree(_gardener.ShowBasket, CanShowHarvest);
        }
    }

    /// <summary>Whether the bag has more of these seeds than the tasks in the queue need.</summary>
    public bool HasSpare(ItemData seed)
    {
        int left = 0;
        foreach (InventorySlot slot in SystemLocator.InventorySystem.BagSlots)
        {
            if (slot.DataId == seed.id) left += slot.Count;
        }
        return left > _chores.Count(chore => chore.Thing == seed);
    }

    /// <summary>
    /// Whether the harvest can be shown: there are no tasks left and the player character stands still, perhaps in another place
    /// by now. While she walks to a door it is not shown, since a cutscene may start behind it.
    /// </summary>
    private bool CanShowHarvest() => _chores.Count == 0 && Stage.Current.Now >= _endedAt + SecondsToHarvestPopUp
        && !TalkInteraction.IsPlayerBusy && !Stage.Current.Input.IsPressed && Player.Locomotion?.Velocity == Vector2.Zero;

    /// <summary>False while a screen such as the phone is open.</summary>
    private bool IsScreenFree() => !Stage.Canvases.TakeFocus;

    private IEnumerator Act(Chore chore)
    {
        _gardener.Begin(chore.Thing);
        if (chore.Thing is ToolData tool) chore.Mark.Show(tool, Player.Position);
        double end = Stage.Now + ActSeconds;
        Player.WalkTo(garden.MiddleOf(chore.Cell), () => chore.IsDone = true, playAction: true, stopDistance: ArmsLength);
        while (!chore.IsDone && Stage.Now < end) yield return null;
    }

    /// <summary>The best position for working in this cell.</summary>
    private Vector2 PlaceFor(GridPoint cell)
    {
        Vector2 middle = garden.MiddleOf(cell), player = Player.Position;
        return ground.MinBy(place =>
        {
            float detour = MathF.Abs(Vector2.Distance(place, middle) - UsualDistance) + (place.Y < middle.Y ? FrontPenalty : 0);
            return detour + Vector2.Distance(place, player) / 10;
        });
    }

    private sealed record Chore(ItemData Thing, GridPoint Cell, PlantBehaviour? Plant, GardenMark Mark)
    {
        public bool IsDone { get; set; }

        public void End()
        {
            Mark.Destroy();
            Plant?.IsInHand = false;
        }
    }
}
