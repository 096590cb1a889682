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
/// Handles input in a garden. The player drags a seed onto free soil, the watering can onto a dry plant or the shears onto a ripe
/// one, or taps a tool in the item bar to use it on the nearest plant. Each of these becomes a task in
/// <see cref="GardenChores"/>; <see cref="Gardener"/> carries it out.
/// </summary>
public sealed class GardenBeds : Component, ITouchable
{
    // Largest distance from the pointer to the centre of a plant, which lies above its cell. In world units.
    private const float AimDistance = 1.2f;
    private const float CentreHeight = 0.5f;

    // Distance at which a plant shows its sign to the player character, in world units.
    private const float NearDistance = 2;

    // While over the garden, the dragged item is shown above the pointer, so that it doesn't cover the target cell. In canvas
    // units.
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
        (_useNearest, _whyIdle) = (UseNearest, GetUnusableReason);
    }

    public IEnumerable<PlantInstance> Plants => _garden.Objects.OfType<PlantInstance>();

    /// <inheritdoc cref="GardenChores.IsAtWork"/>
    public bool IsAtWork => _chores.IsAtWork;

    private static IPlayerActor Player => GLOBAL.Player;

    private GardeningData Words => Stage.Content.Get<GardeningData>(GardeningData.Only);

    /// <param name="views">Shows the garden's grid.</param>
    /// <param name="layout">Layout of the place. Tells where the player character can stand.</param>
    public static void Add(GridObjectMapHandler views, PlaceLayout layout)
    {
        IEnumerable<(int X, int Y)> ground = layout.Reached;
        Vector2[] places = [.. ground.Select(static cell => WalkMap.MiddleOf(cell) / WorldDrawable.DrawingUnits)];
        GardenChores chores = views.Object.Add(new GardenChores(views.World, places));
        views.Object.Add(new GardenBeds(views, chores, layout.Size));
    }

    /// <summary>
    /// Finds a target for an item: free soil for a seed, or the nearest plant that needs the tool. Null if there is none.
    /// </summary>
    public Vector2? FindWork(ItemData thing)
    {
        if (thing is ToolData tool) return FindPlant(tool) is { } plant ? CentreOf(plant) : null;

        foreach (GridPoint cell in _garden.area.Points)
        {
            if (_chores.CanSow(thing, cell)) return _garden.MiddleOf(cell);
        }
        return null;
    }

    public bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave) _isPointedAt = touch.Kind == TouchKind.Enter;

        // Handles taps on cells that already have a task, and on plants to tend next. The player character doesn't walk there.
        if (touch.Kind == TouchKind.Click) return _chores.IsAskedTo(_garden.area.WorldToCell(touch.Point)) || TendNext(touch.Point);
        if (touch.Kind != TouchKind.Drop || CarriedIn(touch.Dragged) is not { } thing) return false;
        if (touch.IsByTap && FindPlantAt(touch.Point, static _ => true) is { IsInHand: true }) return true; // already among the chores
        if (FindTarget(thing, touch.Point) is not var (cell, plant))
        {
            if (touch.IsByTap && !IsSoil(_garden.area.WorldToCell(touch.Point))) return false; // a tap beside the beds means walking
            Run(Refuse(thing, touch.Point));
            return touch.IsByTap;
        }
        _chores.Add(thing, cell, plant);
        return true;
    }

    protected override void OnCreate()
    {
        // Drops on this sprite reach the garden. It covers the whole place, so that a drop beside the beds is explained, and lies
        // in front of people, so that they don't catch a drop on the bed behind them.
        Object.AddChild("ground").Add(_ground).TouchShape = new Shape.Box(_size.X, _size.Y, _size / 2);
        _mark = new GardenMark(Object) { IsVisible = false };
    }

    protected override void OnEnable()
    {
        EVENT.Register<PlayerCellChangedEvent>(UpdateNearPlants);
        SystemLocator.InputService.AddTapListener(DescribePlant);
    }

    protected override void OnStart() => UpdatePlants();

    protected override void OnUpdate()
    {
        if (_garden.changed) UpdatePlants();
        ShowTarget(TalkInteraction.IsPlayerBusy ? null : CarriedIn(Stage.Input.Dragged));
        if (PlayerBagView.OnScreen is { } bag) UpdateItemBar(bag);
    }

    protected override void OnDisable()
    {
        EVENT.Remove<PlayerCellChangedEvent>(UpdateNearPlants);
        SystemLocator.InputService.RemoveTapListener(DescribePlant);
        Stage.Canvases.DragOffset = default;
        if (PlayerBagView.OnScreen is not { } bag) return;

        (bag.IsForPlace, bag.UnusableReason, bag.IsAtWork) = (null, null, false);
        foreach (ItemSlotView slot in bag.Slots) slot.Use = null;
    }

    /// <summary>Kind of the dragged item, or null if it can't be used in a garden.</summary>
    private static ItemData? CarriedIn(ITouchable? hand) =>
        hand is ISlotHolder { Item.Data: var thing } && Gardener.CanUse(thing) ? thing : null;

    /// <summary>
    /// Explains why a drop had no effect. Waits a frame, and stays silent if a villager has reacted to the drop instead.
    /// </summary>
    private IEnumerator Refuse(ItemData thing, Vector2 point)
    {
        yield return null;
        if (TalkInteraction.IsPlayerBusy) yield break;

        bool isSoil = IsSoil(_garden.area.WorldToCell(point));
        bool isEmpty = FindPlantAt(point, static _ => true) is null;
        Explain(thing switch
        {
            not ToolData when !_chores.HasSpare(thing) => Words.noneLeft,
            not ToolData => isSoil ? Words.tooClose : Words.noSoil,
            ToolData when isEmpty => Words.nothingThere,
            ToolData tool => GetUnusableReason(tool),
        });
    }

    private string GetUnusableReason(ToolData tool) => tool.toolType == ToolType.WaterCan ? Words.notDry : Words.notRipe;

    /// <summary>Handles a tap on a plant: tells where to get the tool it needs, or else how the plant is doing.</summary>
    private void DescribePlant(Vector2 point)
    {
        if (FindPlantAt(point, static plant => !plant.IsInHand) is not { } tapped) return;

        PlantInstance plant = tapped.Plant;
        if (plant.Need is { } tool && WhereIs(tool) is { } place) Explain(place);
        else Player.ShowFloatingText(StateOf(plant), isStillNews: tapped.IsPointedAt);
    }

    /// <summary>The text that tells where to get such a tool, or null if there is one in the bag.</summary>
    private BilingualText? WhereIs(ToolType kind)
    {
        InventorySystem inventory = SystemLocator.InventorySystem;
        if (inventory.Bag.Pieces.Any(piece => IsTool(piece.Data))) return null;

        return inventory.Count(IsTool) > 0 ? Words.leftAtHome : kind == ToolType.WaterCan ? Words.noCan : Words.noShears;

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

    /// <summary>Updates the views after a change in the garden: sowing, watering, a harvest or a new day.</summary>
    private void UpdatePlants()
    {
        if (_garden.changed) _views.SoftLoad();
        _plants = [.. _garden.Objects.Select(thing => _views[thing]).OfType<PlantBehaviour>()];
        UpdateNearPlants();
    }

    private void UpdateNearPlants()
    {
        foreach (PlantBehaviour plant in _plants) plant.IsNear = Vector2.Distance(plant.Object.Foot, Player.Position) < NearDistance;
    }

    /// <summary>Marks the target cell of the dragged item.</summary>
    private void ShowTarget(ItemData? carried)
    {
        _ground.IsEnabled = carried is not null;
        bool isOverGround = carried is not null && _isPointedAt;
        var target = isOverGround ? FindTarget(carried!, Stage.World.View.ToWorld(Stage.Input.Pointer)) : null;
        _mark.IsVisible = target is not null;
        if (target is var (cell, _)) _mark.Put(_garden.area[cell]);

        if (carried is null) return;

        Vector2 shift = Stage.Canvases.DragOffset, goal = new(0, isOverGround ? -CarriedHeight : 0);
        Stage.Canvases.DragOffset = goal + (shift - goal) * MathF.Exp(-Stage.DeltaSeconds / LiftSeconds);
    }

    /// <summary>The cell and plant that a drop at this point would be for, or null. Tolerates inaccurate pointing.</summary>
    private (GridPoint Cell, PlantBehaviour? Plant)? FindTarget(ItemData thing, Vector2 point)
    {
        if (thing is ToolData tool)
        {
            PlantBehaviour? plant = FindPlantAt(point, plant => !plant.IsInHand && Gardener.CanTend(plant.Plant, tool));
            return plant is not null ? (plant.Plant.Cell, plant) : null;
        }
        return FindRoom(thing, point) is { } cell ? (cell, null) : null;
    }

    /// <summary>The nearest cell where the seed can be sown: the one at this point or one of its neighbours.</summary>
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

    /// <summary>The plant nearest to where the player character will be after her tasks, among those that need this tool.</summary>
    private PlantBehaviour? FindPlant(ToolData tool) => FindNearest(_chores.Goal, plant => Needs(plant, tool));

    /// <summary>The matching plant under the pointer, or else the nearest one within reach of it.</summary>
    private PlantBehaviour? FindPlantAt(Vector2 point, Func<PlantBehaviour, bool> canBe) =>
        _plants.Where(plant => plant.IsAt(point) && canBe(plant)).MinBy(static plant => plant.Object.Foot.Y)
            ?? FindNearest(point, plant => Vector2.Distance(CentreOf(plant), point) < AimDistance && canBe(plant));

    private PlantBehaviour? FindNearest(Vector2 point, Func<PlantBehaviour, bool> canBe) =>
        _plants.Where(canBe).MinBy(plant => Vector2.DistanceSquared(CentreOf(plant), point));

    private static bool Needs(PlantBehaviour plant, ToolData tool) => !plant.IsInHand && plant.Plant.Need == tool.toolType;

    private Vector2 CentreOf(PlantBehaviour plant) => _garden.MiddleOf(plant.Plant.Cell) + new Vector2(0, CentreHeight);

    /// <summary>Connects the item bar with the garden. Called every frame, since items may change their slots.</summary>
    private void UpdateItemBar(PlayerBagView bag)
    {
        (bag.IsForPlace, bag.UnusableReason, bag.IsAtWork) = (_isForGarden, _whyIdle, IsAtWork);
        bool isBusy = TalkInteraction.IsPlayerBusy;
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

    /// <summary>Adds the tapped plant to the chores while the player character is busy with the tool that it needs.</summary>
    private bool TendNext(Vector2 point)
    {
        if (_chores.Tool is not { } tool || FindTarget(tool, point) is not var (cell, plant)) return false;

        _chores.Add(tool, cell, plant);
        return true;
    }

    private void UseNearest(ToolItem tool)
    {
        if (TalkInteraction.IsPlayerBusy) return;
        if (FindPlant(tool.toolData) is { } plant) _chores.Add(tool.toolData, plant.Plant.Cell, plant);
    }
}
