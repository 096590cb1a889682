using System.Collections;
using System.Numerics;
using actor;
using core;
using item;

namespace environment;

/// <summary>
/// The beds of a garden while she is there: the front door of this folder. She drags a seed onto free soil, the watering can
/// onto a dry plant or the shears onto a ripe one; or she taps a tool in her bag, and it is for the nearest. She does one
/// after the other, until something else takes her away. What comes of it is up to the <see cref="Gardener"/>, and how a
/// plant lives to <see cref="PlantInstance"/>.
/// </summary>
/// <param name="views">What she sees of them.</param>
/// <param name="ground">Where one can stand around them.</param>
public sealed class GardenBeds(GridObjectMapHandler views, IReadOnlyList<Vector2> ground) : Component, ITouchable
{
    // From the pointer to the heart of a plant, which is so high above its cell: nobody aims at roots.
    private const float AimDistance = 1.2f;
    private const float HeartHeight = 0.5f;

    // As far as she sees what a plant waits for.
    private const float NearDistance = 2;

    // She works from behind a bed or from its ends, where she hides nothing, unless that is so much further.
    private const float WayRound = 1.5f;
    private const float ArmsLength = 3;
    private const float NearEnough = 0.3f;

    // A little longer than her hands are busy. If they are not done by then, something has taken her away.
    private const float ActSeconds = 1.5f;

    // What she carries hangs over the cell that she means, and gets there so soon.
    private const float CarriedHeight = 64;
    private const float LiftSeconds = 0.05f;

    private readonly WorldGrid _garden = views.World;
    private readonly Gardener _gardener = new(views.World);
    private readonly List<Chore> _chores = [];
    private PlantBehaviour[] _plants = [];
    private Action<ToolItem> _useNearest = null!;
    private Predicate<ItemData> _isForGarden = null!;
    private Sprite _soil = null!;
    private SceneObject _mark = null!;
    private bool _isPointedAt;
    private Vector2 _herPlace;

    /// <summary>All that grows here.</summary>
    public IEnumerable<PlantInstance> Plants => _garden.Objects.OfType<PlantInstance>();

    /// <summary>She has not done yet all that she was asked to.</summary>
    public bool IsAtWork => _chores.Count > 0;

    private static IPlayerActor Player => GLOBAL.Player;

    /// <param name="views">What is seen of its beds.</param>
    /// <param name="layout">The place itself.</param>
    public static void Add(GridObjectMapHandler views, PlaceLayout layout)
    {
        IEnumerable<(int X, int Y)> ground = layout.Map.ReachedFrom(WalkMap.CellAt(layout.start));
        views.Object.Add(new GardenBeds(views, [.. ground.Select(static cell => WalkMap.MiddleOf(cell) / Thing.DrawingUnits)]));
    }

    /// <summary>Where this is of use now: on free soil, or on the nearest plant that waits for it. Null when nowhere.</summary>
    public Vector2? FindWork(ItemData thing)
    {
        if (thing is ToolData tool) return FindPlant(tool, Player.Position) is { } plant ? MiddleOf(plant.Cell) + new Vector2(0, HeartHeight) : null;

        GridPoint size = _garden.area.size;
        for (int x = 0; x < size.x; x++)
        {
            for (int y = 0; y < size.y; y++)
            {
                if (IsOpen(new GridPoint(x, y))) return MiddleOf(new GridPoint(x, y));
            }
        }
        return null;
    }

    public bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave) _isPointedAt = touch.Kind == TouchKind.Enter;
        if (touch.Kind != TouchKind.Drop || CarriedIn(touch.Carried) is not { } thing) return false;
        if (FindCell(thing, touch.Point) is not { } cell) return false;

        Ask(thing, cell);
        return true;
    }

    protected override void OnCreate()
    {
        (_useNearest, _isForGarden) = (UseNearest, Gardener.CanUse);
        GridArea area = _garden.area;
        Vector2 size = new Vector2(area.size.x, area.size.y) * area.cellSize;
        var shape = new Shape.Box(size.X, size.Y + 2 * HeartHeight);
        SceneObject soil = Object.AddChild("soil");
        soil.Position = new Vector3(area.origin + size / 2, 0);
        // Before whoever stands there: what she carries is for the bed behind him.
        _soil = soil.Add(new Sprite { Layer = Layer.Front, Order = 1, IsEnabled = false, TouchShape = shape });
        _mark = AddMark();
    }

    protected override void OnStart() => Look();

    protected override void OnUpdate()
    {
        if (_garden.changed) Look();
        if (Player.Position != _herPlace) LookRound();
        ShowTarget(Approach.IsPlayerBusy ? null : CarriedIn(Stage.Input.Carried));
        if (Stage.Canvases.Find(PlayerBagView.Strip) is PlayerBagView bag) LightTools(bag);
    }

    protected override void OnDisable()
    {
        Stage.Canvases.CarriedShift = default;
        if (Stage.Canvases.Find(PlayerBagView.Strip) is not PlayerBagView bag) return;

        bag.IsForPlace = null;
        foreach (ItemSlotView slot in bag.Slots) slot.Use = null;
    }

    /// <summary>What she drags, if it is of use here.</summary>
    private static ItemData? CarriedIn(ITouchable? hand) =>
        hand is ISlotHolder { Item.Data: var thing } && Gardener.CanUse(thing) ? thing : null;

    /// <summary>Something was sown, watered or harvested, or it is another morning.</summary>
    private void Look()
    {
        if (_garden.changed) views.SoftLoad();
        _plants = [.. _garden.Objects.Select(thing => views[thing]).OfType<PlantBehaviour>()];
        LookRound();
    }

    private void LookRound()
    {
        _herPlace = Player.Position;
        foreach (PlantBehaviour plant in _plants) plant.IsNear = Vector2.Distance(plant.Object.Foot, _herPlace) < NearDistance;
    }

    /// <summary>Marks the cell that she means with what she carries.</summary>
    private void ShowTarget(ItemData? carried)
    {
        _soil.IsEnabled = carried is not null;
        bool isOverSoil = carried is not null && _isPointedAt;
        GridPoint? cell = isOverSoil ? FindCell(carried!, Stage.World.View.ToWorld(Stage.Input.Pointer)) : null;
        _mark.IsActive = cell is not null;
        if (cell is { } target) Put(_mark, target);

        Vector2 shift = Stage.Canvases.CarriedShift, goal = new(0, isOverSoil ? -CarriedHeight : 0);
        Stage.Canvases.CarriedShift = goal + (shift - goal) * MathF.Exp(-Stage.DeltaSeconds / LiftSeconds);
    }

    /// <summary>The cell that she means when she points there. With a tool she need not aim well.</summary>
    private GridPoint? FindCell(ItemData thing, Vector2 point)
    {
        GridPoint cell = _garden.area.WorldToCell(point);
        if (thing is not ToolData tool) return IsOpen(cell) ? cell : null;

        Vector2 foot = point - new Vector2(0, HeartHeight);
        return FindPlant(tool, foot) is { Cell: var its } && Vector2.Distance(MiddleOf(its), foot) < AimDistance ? its : null;
    }

    /// <summary>Whether a seed can go there, also when she has sown all that she is asked to.</summary>
    private bool IsOpen(GridPoint cell) => _gardener.IsFree(cell)
        && !_chores.Exists(chore => Math.Abs(chore.Cell.x - cell.x) <= 1 && Math.Abs(chore.Cell.y - cell.y) <= 1);

    /// <summary>The nearest that waits for this tool.</summary>
    private PlantInstance? FindPlant(ToolData tool, Vector2 point) => _plants.Select(static view => view.Plant)
        .Where(plant => Needs(plant, tool))
        .MinBy(plant => Vector2.DistanceSquared(MiddleOf(plant.Cell), point));

    private bool Needs(PlantInstance plant, ToolData tool)
    {
        foreach (Chore chore in _chores)
        {
            if (chore.Cell == plant.Cell) return false; // she is on her way
        }
        return Gardener.Needs(plant, tool);
    }

    private Vector2 MiddleOf(GridPoint cell) => _garden.area[cell].position + new Vector2(_garden.area.cellSize / 2);

    /// <summary>Comes every frame: her things may change places.</summary>
    private void LightTools(PlayerBagView bag)
    {
        bag.IsForPlace = _isForGarden;
        bool isBusy = Approach.IsPlayerBusy;
        for (int i = 0; i < bag.Slots.Count; i++)
        {
            ItemSlotView slot = bag.Slots[i];
            slot.Use = !isBusy && slot.Item is ToolItem tool && HasWorkFor(tool.Data) ? _useNearest : null;
        }
    }

    private bool HasWorkFor(ToolData tool)
    {
        foreach (PlantBehaviour view in _plants)
        {
            if (Needs(view.Plant, tool)) return true;
        }
        return false;
    }

    private void UseNearest(ToolItem tool)
    {
        if (!Approach.IsPlayerBusy && FindPlant(tool.Data, Player.Position) is { } plant) Ask(tool.Data, plant.Cell);
    }

    private void Ask(ItemData thing, GridPoint cell)
    {
        SceneObject mark = AddMark();
        Put(mark, cell);
        _chores.Add(new Chore(thing, cell, mark));
        if (_chores.Count == 1) Run(Work());
    }

    private IEnumerator Work()
    {
        try
        {
            while (_chores is [var chore, ..])
            {
                yield return Wait.Until(() => !Stage.Canvases.TakeFocus); // she reads what she has harvested
                Vector2 place = PlaceFor(chore.Cell);
                if (!Approach.IsPlayerBusy) yield return Player.Walk(place);
                if (Approach.IsPlayerBusy || Vector2.Distance(Player.Position, place) > NearEnough) yield break;

                _gardener.Begin(chore.Thing);
                bool isDone = false;
                double end = Stage.Now + ActSeconds;
                Player.WalkTo(MiddleOf(chore.Cell), () => isDone = true, onInterrupted: null, playAction: true, ArmsLength);
                yield return Wait.Until(() => isDone || Stage.Now > end);
                if (!isDone) yield break;

                _chores.RemoveAt(0);
                chore.Mark.Destroy();
                _gardener.Use(chore.Thing, chore.Cell);
            }
        }
        finally
        {
            _chores.ForEach(static chore => chore.Mark.Destroy());
            _chores.Clear();
        }
    }

    /// <summary>Where she stands to work in this cell.</summary>
    private Vector2 PlaceFor(GridPoint cell)
    {
        Vector2 middle = MiddleOf(cell), her = Player.Position;
        return ground.MinBy(place =>
            Vector2.Distance(place, middle) + (place.Y < middle.Y ? WayRound : 0) + Vector2.Distance(place, her) / 10);
    }

    private SceneObject AddMark()
    {
        SceneObject mark = Object.AddChild("mark");
        mark.Add(new Sprite { Picture = Stage.Pictures.Get("places/garden/mark"), Layer = Layer.Ground, Order = 2 });
        return mark;
    }

    /// <summary>The drawing hangs from its upper left corner.</summary>
    private void Put(SceneObject mark, GridPoint cell) =>
        mark.Position = new Vector3(_garden.area[cell].position + new Vector2(0, _garden.area.cellSize), 0);

    /// <summary>What she is asked to do, with which thing, and the mark that says so.</summary>
    private sealed record Chore(ItemData Thing, GridPoint Cell, SceneObject Mark);
}
