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
/// <see cref="GardenTaskQueue"/>; <see cref="Gardener"/> carries it out.
/// </summary>
public sealed class GardenBeds : Component, ITouchable
{
    // Largest distance from the pointer to the centre of a plant, in world units.
    private const float AimDistance = 1.2f;

    // Height of a plant's centre above the middle of its cell, in world units.
    private const float CenterHeight = 0.5f;

    // Distance at which a plant shows its sign to the player character, in world units.
    private const float NearDistance = 2;

    // While over the garden, the dragged item is shown above the pointer, so that it doesn't cover the target cell. In canvas
    // units.
    private const float DragHeight = 64;

    // Time in which the dragged item covers about two thirds of the way there.
    private const float LiftSeconds = 0.05f;

    private readonly GridObjectMapHandler _views;
    private readonly WorldGrid _garden;
    private readonly GardenTaskQueue _taskQueue;
    private readonly Vector2 _size;

    // Callbacks for the item bar, which receives them every frame.
    private readonly Action<ToolItem> _useNearest;
    private readonly Predicate<ItemData> _isForGarden = Gardener.CanUse;
    private readonly Func<ToolData, string> _getUnusableReason;

    private readonly Sprite _dropArea = new() { Layer = Layer.Front, Order = 1, IsEnabled = false };
    private PlantBehaviour[] _plants = [];
    private GardenMarker _targetMarker = null!;
    private bool _isPointedAt;

    private GardenBeds(GridObjectMapHandler views, GardenTaskQueue taskQueue, Vector2 size)
    {
        _views = views;
        _garden = views.World;
        _taskQueue = taskQueue;
        _size = size;
        _useNearest = UseNearest;
        _getUnusableReason = GetUnusableReason;
    }

    public IEnumerable<PlantInstance> Plants => _garden.Objects.OfType<PlantInstance>();

    /// <inheritdoc cref="GardenTaskQueue.HasTasks"/>
    public bool HasTasks => _taskQueue.HasTasks;

    private static IPlayerActor Player => GLOBAL.Player;

    private GardeningData Texts => Stage.Content.Get<GardeningData>(GardeningData.FileName);

    /// <param name="views">Shows the garden's grid.</param>
    /// <param name="layout">Layout of the place. Tells where the player character can stand.</param>
    public static void Add(GridObjectMapHandler views, PlaceLayout layout)
    {
        IEnumerable<(int X, int Y)> reachableCells = layout.ReachableCells;
        Vector2[] positions = [.. reachableCells.Select(static cell => WalkMap.CenterOf(cell) / WorldDrawable.DrawingUnits)];
        GardenTaskQueue taskQueue = views.Object.Add(new GardenTaskQueue(views.World, positions));
        views.Object.Add(new GardenBeds(views, taskQueue, layout.Size));
    }

    /// <summary>
    /// Finds a target for an item: free soil for a seed, or the nearest plant that needs the tool. Null if there is none.
    /// </summary>
    public Vector2? FindTargetPosition(ItemData itemData)
    {
        if (itemData is ToolData tool) return FindPlant(tool) is { } plant ? CenterOf(plant) : null;

        foreach (GridPoint cell in _garden.area.Points)
        {
            if (_taskQueue.CanSow(itemData, cell)) return _garden.CenterOf(cell);
        }
        return null;
    }

    public bool OnTouch(in Touch touch)
    {
        switch (touch.Kind)
        {
            case TouchKind.Enter or TouchKind.Leave:
                _isPointedAt = touch.Kind == TouchKind.Enter;
                return false;
            case TouchKind.Click:
                // The player character doesn't walk to a cell that already has a task, or to a plant that she tends next.
                return _taskQueue.HasTaskNear(_garden.area.WorldToCell(touch.Point)) || TendNext(touch.Point);
            case TouchKind.Drop when GetGardenItem(touch.Dragged) is { } itemData:
                return AcceptDrop(itemData, touch.Point, touch.IsByTap);
            default:
                return false;
        }
    }

    protected override void OnCreate()
    {
        // Drops on this sprite reach the garden. It covers the whole place, so that a drop beside the beds is explained, and lies
        // in front of people, so that they don't catch a drop on the bed behind them.
        Object.AddChild("ground").Add(_dropArea).TouchShape = new Shape.Box(_size.X, _size.Y, _size / 2);
        _targetMarker = new GardenMarker(Object) { IsVisible = false };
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
        UpdateDrag(GLOBAL.IsPlayerBusy ? null : GetGardenItem(Stage.Input.Dragged));
        if (PlayerBagView.OnScreen is { } bag) UpdateItemBar(bag);
    }

    protected override void OnDisable()
    {
        EVENT.Remove<PlayerCellChangedEvent>(UpdateNearPlants);
        SystemLocator.InputService.RemoveTapListener(DescribePlant);
        Stage.Canvases.DragOffset = default;
        if (PlayerBagView.OnScreen is not { } bag) return;

        bag.IsUsedHere = null;
        bag.UnusableReason = null;
        bag.IsPlayerGardening = false;
        foreach (ItemSlotView slot in bag.Slots) slot.ToolTapped = null;
    }

    /// <summary>Kind of the dragged item, or null if it can't be used in a garden.</summary>
    private static ItemData? GetGardenItem(ITouchable? dragged) =>
        dragged is ISlotHolder { Item.Data: var itemData } && Gardener.CanUse(itemData) ? itemData : null;

    /// <summary>
    /// Adds a task for an item that was dragged here or, if <paramref name="isByTap"/>, selected and dropped by two taps. Returns
    /// false if the item is to return to its slot, or if the tap means walking.
    /// </summary>
    private bool AcceptDrop(ItemData itemData, Vector2 point, bool isByTap)
    {
        if (isByTap && FindPlantAt(point, static _ => true) is { HasTask: true }) return true; // already in the queue

        if (FindTarget(itemData, point) is { } target)
        {
            _taskQueue.Add(itemData, target.Cell, target.Plant);
            return true;
        }
        bool isBesideBeds = !IsSoil(_garden.area.WorldToCell(point));
        if (isByTap && isBesideBeds) return false;

        Run(ExplainFailedDrop(itemData, point));
        return isByTap;
    }

    /// <summary>
    /// Explains why a drop had no effect. Waits a frame, and stays silent if a villager has reacted to the drop instead.
    /// </summary>
    private IEnumerator ExplainFailedDrop(ItemData itemData, Vector2 point)
    {
        yield return null;
        if (GLOBAL.IsPlayerBusy) yield break;

        bool isSoil = IsSoil(_garden.area.WorldToCell(point));
        bool isEmpty = FindPlantAt(point, static _ => true) is null;
        ShowError(itemData switch
        {
            not ToolData when !_taskQueue.HasSpare(itemData) => Texts.noneLeft,
            not ToolData => isSoil ? Texts.tooClose : Texts.noSoil,
            ToolData when isEmpty => Texts.nothingThere,
            ToolData tool => GetUnusableReason(tool),
        });
    }

    private string GetUnusableReason(ToolData tool) => tool.toolType == ToolType.WaterCan ? Texts.notDry : Texts.notRipe;

    /// <summary>Handles a tap on a plant: tells where to get the tool it needs, or else how the plant is doing.</summary>
    private void DescribePlant(Vector2 point)
    {
        if (FindPlantAt(point, static plant => !plant.HasTask) is not { } tapped) return;

        PlantInstance plant = tapped.Plant;
        if (plant.Need is { } tool && GetMissingToolHint(tool) is { } hint) ShowError(hint);
        else Player.ShowFloatingText(GetStateText(plant), isStillRelevant: tapped.IsPointedAt);
    }

    /// <summary>The text that tells where to get such a tool, or null if there is one in the bag.</summary>
    private BilingualText? GetMissingToolHint(ToolType toolType)
    {
        InventorySystem inventory = SystemLocator.InventorySystem;
        if (inventory.Bag.Items.Any(item => IsTool(item.Data))) return null;

        if (inventory.Count(IsTool) > 0) return Texts.leftAtHome;

        return toolType == ToolType.WaterCan ? Texts.noCan : Texts.noShears;

        bool IsTool(ItemData itemData) => itemData is ToolData tool && tool.toolType == toolType;
    }

    private static string GetStateText(PlantInstance plant)
    {
        string crop = plant.plantData.mainOutput.Name;
        if (plant.IsRipe) return HomeTexts.PlantRipe.GetText(crop);

        LocalizeString state = plant.isWatering ? HomeTexts.PlantGrowing : HomeTexts.PlantThirsty;
        int daysLeft = plant.plantData.dayGrow - plant.totalDay;
        return state.GetText(crop, $"{daysLeft}");
    }

    private static void ShowError(string reason) => Player.ShowFloatingText(reason, GLOBAL.SoundLibrary.buttonError);

    /// <summary>Updates the views after a change in the garden: sowing, watering, a harvest or a new day.</summary>
    private void UpdatePlants()
    {
        if (_garden.changed) _views.SoftLoad(); // resets the flag
        _plants = [.. _garden.Objects.Select(gridObject => _views[gridObject]).OfType<PlantBehaviour>()];
        UpdateNearPlants();
    }

    private void UpdateNearPlants()
    {
        foreach (PlantBehaviour plant in _plants) plant.IsNear = Vector2.Distance(plant.Object.Position2D, Player.Position) < NearDistance;
    }

    /// <summary>Accepts drops as long as a garden item is dragged, marks its target cell, and lifts it above the pointer.</summary>
    private void UpdateDrag(ItemData? dragged)
    {
        _dropArea.IsEnabled = dragged is not null;
        DropTarget? target = dragged is not null && _isPointedAt
            ? FindTarget(dragged, Stage.World.View.ToWorld(Stage.Input.Pointer))
            : null;
        _targetMarker.IsVisible = target is not null;
        if (target is { } marked) _targetMarker.MoveTo(_garden.area[marked.Cell]);
        if (dragged is not null) LiftDraggedItem();
    }

    /// <summary>Moves the dragged item smoothly above the pointer while it is over the garden, and back beside it.</summary>
    private void LiftDraggedItem()
    {
        Vector2 goal = new(0, _isPointedAt ? -DragHeight : 0);
        Vector2 remaining = Stage.Canvases.DragOffset - goal;
        Stage.Canvases.DragOffset = goal + remaining * MathF.Exp(-Stage.DeltaSeconds / LiftSeconds);
    }

    /// <summary>The target of a drop at this point, or null. Tolerates inaccurate pointing.</summary>
    private DropTarget? FindTarget(ItemData itemData, Vector2 point)
    {
        if (itemData is ToolData tool)
        {
            PlantBehaviour? plant = FindPlantAt(point, plant => !plant.HasTask && Gardener.CanTend(plant.Plant, tool));
            return plant is null ? null : new DropTarget(plant.Plant.Cell, plant);
        }
        return FindFreeCell(itemData, point) is { } cell ? new DropTarget(cell, Plant: null) : null;
    }

    /// <summary>The nearest cell where the seed can be sown: the one at this point or one of its neighbours.</summary>
    private GridPoint? FindFreeCell(ItemData seed, Vector2 point)
    {
        GridPoint? nearest = null;
        float nearestDistance = float.MaxValue;
        foreach (GridPoint cell in _garden.area.WorldToCell(point).WithNeighbors())
        {
            if (!_taskQueue.CanSow(seed, cell)) continue;

            float distance = Vector2.Distance(_garden.CenterOf(cell), point);
            if (distance >= nearestDistance) continue;

            nearest = cell;
            nearestDistance = distance;
        }
        return nearest;
    }

    private bool IsSoil(GridPoint cell) => _garden.area.IsInside(cell) && _garden.area[cell].IsValid;

    /// <summary>
    /// The plant that needs this tool and is nearest to the last task in the queue or, without tasks, to the player character.
    /// </summary>
    private PlantBehaviour? FindPlant(ToolData tool) => FindNearest(_taskQueue.LastTarget, plant => Needs(plant, tool));

    /// <summary>The matching plant under the pointer, or else the nearest one within reach of it.</summary>
    private PlantBehaviour? FindPlantAt(Vector2 point, Func<PlantBehaviour, bool> matches) =>
        _plants.Where(plant => plant.Contains(point) && matches(plant)).MinBy(static plant => plant.Object.Position2D.Y)
            ?? FindNearest(point, plant => Vector2.Distance(CenterOf(plant), point) < AimDistance && matches(plant));

    private PlantBehaviour? FindNearest(Vector2 point, Func<PlantBehaviour, bool> matches) =>
        _plants.Where(matches).MinBy(plant => Vector2.DistanceSquared(CenterOf(plant), point));

    private static bool Needs(PlantBehaviour plant, ToolData tool) => !plant.HasTask && plant.Plant.Need == tool.toolType;

    private Vector2 CenterOf(PlantBehaviour plant) => _garden.CenterOf(plant.Plant.Cell) + new Vector2(0, CenterHeight);

    /// <summary>Connects the item bar with the garden. Called every frame, since items may change their slots.</summary>
    private void UpdateItemBar(PlayerBagView bag)
    {
        bag.IsUsedHere = _isForGarden;
        bag.UnusableReason = _getUnusableReason;
        bag.IsPlayerGardening = HasTasks;
        bool isBusy = GLOBAL.IsPlayerBusy;
        for (int i = 0; i < bag.Slots.Count; i++)
        {
            ItemSlotView slot = bag.Slots[i];
            slot.ToolTapped = !isBusy && slot.Item is ToolItem tool && HasWorkFor(tool.toolData) ? _useNearest : null;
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

    /// <summary>Adds a task for the tapped plant while the player character is busy with the tool that it needs.</summary>
    private bool TendNext(Vector2 point)
    {
        if (_taskQueue.Tool is not { } tool || FindTarget(tool, point) is not { } target) return false;

        _taskQueue.Add(tool, target.Cell, target.Plant);
        return true;
    }

    private void UseNearest(ToolItem tool)
    {
        if (GLOBAL.IsPlayerBusy) return;
        if (FindPlant(tool.toolData) is { } plant) _taskQueue.Add(tool.toolData, plant.Plant.Cell, plant);
    }

    /// <summary>A plant to tend or, without a plant, free soil for a seed.</summary>
    private readonly record struct DropTarget(GridPoint Cell, PlantBehaviour? Plant);
}
