using System.Collections;
using System.Numerics;
using actor;
using audio;
using core;
using gameEvent;
using item;
using localization;

namespace environment;

/// <summary>
/// The beds of a garden while she is there: the front door of this folder. She drags a seed onto free soil, the watering can
/// onto a dry plant or the shears onto a ripe one; or she taps a tool in her bag, and it is for the nearest. That becomes one
/// of her <see cref="GardenChores"/>. What comes of it is up to the <see cref="Gardener"/>, and how a plant lives to
/// <see cref="PlantInstance"/>.
/// </summary>
public sealed class GardenBeds : Component, ITouchable
{
    // From the pointer to the heart of a plant, which is so high above its cell: nobody aims at roots.
    private const float AimDistance = 1.2f;
    private const float HeartHeight = 0.5f;

    // As far as she sees what a plant waits for.
    private const float NearDistance = 2;

    // What she carries hangs over the cell that she means, and gets there so soon.
    private const float CarriedHeight = 64;
    private const float LiftSeconds = 0.05f;

    private readonly GridObjectMapHandler _views;
    private readonly WorldGrid _garden;
    private readonly GardenChores _chores;
    private readonly Vector2 _size;
    private readonly Action<ToolItem> _useNearest;
    private readonly Predicate<ItemData> _isForGarden = Gardener.CanUse;
    private readonly Func<ToolData, string> _whyIdle;
    private readonly Sprite _ground = new() { Layer = Layer.Front, Order = 1, IsEnabled = false };
    private PlantBehaviour[] _plants = [];
    private GardenMark _mark = null!;
    private bool _isPointedAt;

    private GardenBeds(GridObjectMapHandler views, GardenChores chores, Vector2 size)
    {
        (_views, _garden, _chores, _size) = (views, views.World, chores, size);
        (_useNearest, _whyIdle) = (UseNearest, WhyIdle);
    }

    /// <summary>All that grows here.</summary>
    public IEnumerable<PlantInstance> Plants => _garden.Objects.OfType<PlantInstance>();

    /// <inheritdoc cref="GardenChores.IsAtWork"/>
    public bool IsAtWork => _chores.IsAtWork;

    private static IPlayerActor Player => GLOBAL.Player;

    private GardeningData Words => Stage.Content.Get<GardeningData>(GardeningData.Only);

    /// <param name="views">What is seen of its beds.</param>
    /// <param name="layout">The place itself.</param>
    public static void Add(GridObjectMapHandler views, PlaceLayout layout)
    {
        IEnumerable<(int X, int Y)> ground = layout.Reached;
        Vector2[] places = [.. ground.Select(static cell => WalkMap.MiddleOf(cell) / Thing.DrawingUnits)];
        GardenChores chores = views.Object.Add(new GardenChores(views.World, places));
        views.Object.Add(new GardenBeds(views, chores, layout.Size));
    }

    /// <summary>Where this is of use now: on free soil, or on the nearest plant that waits for it. Null when nowhere.</summary>
    public Vector2? FindWork(ItemData thing)
    {
        if (thing is ToolData tool) return FindPlant(tool) is { } plant ? HeartOf(plant) : null;

        foreach (GridPoint cell in _garden.area.Points)
        {
            if (_chores.CanSow(thing, cell)) return _garden.MiddleOf(cell);
        }
        return null;
    }

    public bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave) _isPointedAt = touch.Kind == TouchKind.Enter;
        if (touch.Kind == TouchKind.Click) return _chores.IsAskedTo(_garden.area.WorldToCell(touch.Point)); // she knows
        if (touch.Kind != TouchKind.Drop || CarriedIn(touch.Carried) is not { } thing) return false;
        if (FindTarget(thing, touch.Point) is not var (cell, plant))
        {
            if (touch.IsByTap && !IsSoil(_garden.area.WorldToCell(touch.Point))) return false; // she just walks there
            Run(Refuse(thing, touch.Point));
            return touch.IsByTap;
        }
        _chores.Add(thing, cell, plant);
        return true;
    }

    protected override void OnCreate()
    {
        // Before whoever stands there: what she carries is for the bed behind him. And all around them: she reads why nothing happens.
        Object.AddChild("ground").Add(_ground).TouchShape = new Shape.Box(_size.X, _size.Y, _size / 2);
        _mark = new GardenMark(Object) { IsVisible = false };
    }

    protected override void OnEnable()
    {
        EVENT.Register<PlayerCellChangedEvent>(LookRound);
        SystemLocator.InputService.AddTapListener(TellOf);
    }

    protected override void OnStart() => Look();

    protected override void OnUpdate()
    {
        if (_garden.changed) Look();
        ShowTarget(Approach.IsPlayerBusy ? null : CarriedIn(Stage.Input.Carried));
        if (PlayerBagView.AtHand is { } bag) LightTools(bag);
    }

    protected override void OnDisable()
    {
        EVENT.Remove<PlayerCellChangedEvent>(LookRound);
        SystemLocator.InputService.RemoveTapListener(TellOf);
        Stage.Canvases.CarriedShift = default;
        if (PlayerBagView.AtHand is not { } bag) return;

        (bag.IsForPlace, bag.WhyIdle, bag.IsAtWork) = (null, null, false);
        foreach (ItemSlotView slot in bag.Slots) slot.Use = null;
    }

    /// <summary>What she drags, if it is of use here.</summary>
    private static ItemData? CarriedIn(ITouchable? hand) =>
        hand is ISlotHolder { Item.Data: var thing } && Gardener.CanUse(thing) ? thing : null;

    /// <summary>She sees why nothing happens, unless somebody who stands there has an answer himself.</summary>
    private IEnumerator Refuse(ItemData thing, Vector2 point)
    {
        yield return null;
        if (Approach.IsPlayerBusy) yield break;

        bool isSoil = IsSoil(_garden.area.WorldToCell(point));
        bool isEmpty = FindMeant(point, static _ => true) is null;
        Explain(thing switch
        {
            not ToolData when !_chores.HasSpare(thing) => Words.noneLeft,
            not ToolData => isSoil ? Words.tooClose : Words.noSoil,
            ToolData when isEmpty => Words.nothingThere,
            ToolData tool => WhyIdle(tool),
        });
    }

    private string WhyIdle(ToolData tool) => tool.toolType == ToolType.WaterCan ? Words.notDry : Words.notRipe;

    /// <summary>She has tapped a plant: she is told where there is the tool for which it waits, or else how it stands.</summary>
    private void TellOf(Vector2 point)
    {
        if (FindMeant(point, static plant => !plant.IsInHand) is not { } tapped) return;

        PlantInstance plant = tapped.Plant;
        if (plant.Need is { } tool && WhereIs(tool) is { } place) Explain(place);
        else Player.ShowFloatingText(StateOf(plant), isStillNews: tapped.IsPointedAt);
    }

    /// <summary>Null when she has one with her.</summary>
    private Wording? WhereIs(ToolType kind)
    {
        InventorySystem hers = SystemLocator.InventorySystem;
        if (hers.Bag.Pieces.Any(piece => IsTool(piece.Data))) return null;

        return hers.Count(IsTool) > 0 ? Words.leftAtHome : kind == ToolType.WaterCan ? Words.noCan : Words.noShears;

        bool IsTool(ItemData thing) => thing is ToolData tool && tool.toolType == kind;
    }

    private static string StateOf(PlantInstance plant)
    {
        string name = plant.plantData.mainOutput.Name, days = $"{plant.plantData.dayGrow - plant.totalDay}";
        return plant.IsRipe ? HomeTexts.Ripe.GetText(name)
            : plant.isWatering ? HomeTexts.Growing.GetText(name, days)
            : HomeTexts.Thirsty.GetText(name, days);
    }

    private static void Explain(string reason) => Player.ShowFloatingText(reason, GLOBAL.SoundLibrary.buttonError);

    /// <summary>Something was sown, watered or harvested, or it is another morning.</summary>
    private void Look()
    {
        if (_garden.changed) _views.SoftLoad();
        _plants = [.. _garden.Objects.Select(thing => _views[thing]).OfType<PlantBehaviour>()];
        LookRound();
    }

    private void LookRound()
    {
        foreach (PlantBehaviour plant in _plants) plant.IsNear = Vector2.Distance(plant.Object.Foot, Player.Position) < NearDistance;
    }

    /// <summary>Marks the cell that she means with what she carries.</summary>
    private void ShowTarget(ItemData? carried)
    {
        _ground.IsEnabled = carried is not null;
        bool isOverGround = carried is not null && _isPointedAt;
        var target = isOverGround ? FindTarget(carried!, Stage.World.View.ToWorld(Stage.Input.Pointer)) : null;
        _mark.IsVisible = target is not null;
        if (target is var (cell, _)) _mark.Put(_garden.area[cell]);

        if (carried is null) return;

        Vector2 shift = Stage.Canvases.CarriedShift, goal = new(0, isOverGround ? -CarriedHeight : 0);
        Stage.Canvases.CarriedShift = goal + (shift - goal) * MathF.Exp(-Stage.DeltaSeconds / LiftSeconds);
    }

    /// <summary>What she means when she points there. She need not aim well.</summary>
    private (GridPoint Cell, PlantBehaviour? Plant)? FindTarget(ItemData thing, Vector2 point)
    {
        if (thing is ToolData tool)
        {
            PlantBehaviour? plant = FindMeant(point, plant => !plant.IsInHand && Gardener.CanTend(plant.Plant, tool));
            return plant is not null ? (plant.Plant.Cell, plant) : null;
        }
        return FindRoom(thing, point) is { } cell ? (cell, null) : null;
    }

    /// <summary>The nearest soil with room for a seed: where she points, or the next cell.</summary>
    private GridPoint? FindRoom(ItemData seed, Vector2 point)
    {
        GridPoint pointed = _garden.area.WorldToCell(point);
        GridPoint? nearest = null;
        float distance = float.MaxValue;
        for (int i = 0; i < 9; i++)
        {
            GridPoint cell = pointed + new GridPoint(i % 3 - 1, i / 3 - 1);
            if (!_chores.CanSow(seed, cell)) continue;

            float its = Vector2.DistanceSquared(_garden.MiddleOf(cell), point);
            if (its < distance) (nearest, distance) = (cell, its);
        }
        return nearest;
    }

    private bool IsSoil(GridPoint cell) => _garden.area.IsInside(cell) && _garden.area[cell].IsValid;

    /// <summary>The next on her way that waits for this tool.</summary>
    private PlantBehaviour? FindPlant(ToolData tool) => FindNearest(_chores.Goal, plant => Needs(plant, tool));

    /// <summary>The one under her hand, whose card she sees there, or else the nearest.</summary>
    private PlantBehaviour? FindMeant(Vector2 point, Func<PlantBehaviour, bool> canBe) =>
        _plants.Where(plant => plant.IsAt(point) && canBe(plant)).MinBy(static plant => plant.Object.Foot.Y)
            ?? FindNearest(point, plant => Vector2.Distance(HeartOf(plant), point) < AimDistance && canBe(plant));

    private PlantBehaviour? FindNearest(Vector2 point, Func<PlantBehaviour, bool> canBe) =>
        _plants.Where(canBe).MinBy(plant => Vector2.DistanceSquared(HeartOf(plant), point));

    private static bool Needs(PlantBehaviour plant, ToolData tool) => !plant.IsInHand && plant.Plant.Need == tool.toolType;

    private Vector2 HeartOf(PlantBehaviour plant) => _garden.MiddleOf(plant.Plant.Cell) + new Vector2(0, HeartHeight);

    /// <summary>Comes every frame: her things may change places.</summary>
    private void LightTools(PlayerBagView bag)
    {
        (bag.IsForPlace, bag.WhyIdle, bag.IsAtWork) = (_isForGarden, _whyIdle, IsAtWork);
        bool isBusy = Approach.IsPlayerBusy;
        for (int i = 0; i < bag.Slots.Count; i++)
        {
            ItemSlotView slot = bag.Slots[i];
            slot.Use = !isBusy && slot.Item is ToolItem tool && HasWorkFor(tool.toolData) ? _useNearest : null;
        }
    }

    private bool HasWorkFor(ToolData tool)
    {
        foreach (PlantBehaviour plant in _plants)
        {
            if (Needs(plant, tool)) return true;
        }
        return false;
    }

    private void UseNearest(ToolItem tool)
    {
        if (Approach.IsPlayerBusy) return;
        if (FindPlant(tool.toolData) is { } plant) _chores.Add(tool.toolData, plant.Plant.Cell, plant);
    }
}
