using System.Collections;
using System.Numerics;
using actor;
using core;
using item;
using userInterface;

namespace environment;

/// <summary>
/// What she has been asked to do in the beds. She does one after the other, with a mark on each cell until then. Whoever leads
/// her elsewhere takes it all off her hands.
/// </summary>
/// <param name="garden">Where the beds are.</param>
/// <param name="ground">Where one can stand around them.</param>
internal sealed class GardenChores(WorldGrid garden, IReadOnlyList<Vector2> ground) : Component
{
    // She works at this distance, from behind a bed or from its ends, where she hides nothing, unless that is so much further.
    private const float UsualDistance = 1.3f;
    private const float WayRound = 1.5f;
    private const float ArmsLength = 3;
    private const float NearEnough = 0.3f;

    // A little longer than her hands are busy. If they are not done by then, something has taken her away.
    private const float ActSeconds = 1.5f;

    // Meanwhile she may go on to the next plant, before she looks at what she has harvested.
    private const float BreathSeconds = 1.5f;

    private readonly Gardener _gardener = new(garden);
    private readonly List<Chore> _chores = [];
    private double _restsSince;

    /// <summary>She has more to do.</summary>
    public bool IsAtWork => _chores.Count > 0;

    /// <summary>Where she will be when she has done it all.</summary>
    public Vector2 Goal => _chores is [.., var last] ? garden.MiddleOf(last.Cell) : Player.Position;

    private static IPlayerActor Player => GLOBAL.Player;

    /// <param name="thing">A seed or a tool.</param>
    /// <param name="cell">Where to use it.</param>
    /// <param name="plant">What grows there, if anything.</param>
    public void Add(ItemData thing, GridPoint cell, PlantBehaviour? plant)
    {
        var chore = new Chore(thing, cell, plant, new GardenMark(Object, garden.area[cell]));
        plant?.IsInHand = true;
        _chores.Add(chore);
        if (_chores.Count == 1) Run(Work());
    }

    /// <summary>Whether she could sow there, also after all that she is asked to sow already.</summary>
    public bool CanSow(ItemData seed, GridPoint cell) => _gardener.IsFree(cell) && HasSpare(seed) && !IsAskedTo(cell);

    /// <summary>Whether she has something to do there, or right beside it.</summary>
    public bool IsAskedTo(GridPoint cell) =>
        _chores.Exists(chore => Math.Abs(chore.Cell.x - cell.x) <= 1 && Math.Abs(chore.Cell.y - cell.y) <= 1);

    private IEnumerator Work()
    {
        try
        {
            while (_chores is [var chore, ..])
            {
                Vector2 place = PlaceFor(chore.Cell);
                yield return Wait.Until(HasTime);
                yield return Player.Walk(place);
                yield return Wait.Until(HasTime);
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
            _restsSince = Stage.Current.Now;
            if (_gardener.HasBasket) SystemLocator.UISystem.WhenFree(_gardener.ShowBasket, CanLook);
        }
    }

    /// <summary>Whether she has one more than she is asked to sow already.</summary>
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
    /// She stands there and holds nothing, perhaps in another place by now. On her way to a door she does not look at what she has
    /// harvested: behind it a scene may begin.
    /// </summary>
    private bool CanLook() => _chores.Count == 0 && Stage.Current.Now >= _restsSince + BreathSeconds
        && !Approach.IsPlayerBusy && !Stage.Current.Input.IsPressed && Player.Locomotion?.Velocity == Vector2.Zero;

    /// <summary>She does not look, say, at her phone.</summary>
    private bool HasTime() => !Stage.Canvases.TakeFocus;

    private IEnumerator Act(Chore chore)
    {
        _gardener.Begin(chore.Thing);
        if (chore.Thing is ToolData tool) chore.Mark.Show(tool, Player.Position);
        double end = Stage.Now + ActSeconds;
        Player.WalkTo(garden.MiddleOf(chore.Cell), () => chore.IsDone = true, playAction: true, stopDistance: ArmsLength);
        while (!chore.IsDone && Stage.Now < end) yield return null;
    }

    /// <summary>Where she stands to work in this cell.</summary>
    private Vector2 PlaceFor(GridPoint cell)
    {
        Vector2 middle = garden.MiddleOf(cell), her = Player.Position;
        return ground.MinBy(place =>
        {
            float detour = MathF.Abs(Vector2.Distance(place, middle) - UsualDistance) + (place.Y < middle.Y ? WayRound : 0);
            return detour + Vector2.Distance(place, her) / 10;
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
