using System.Numerics;
using core;
using item;

namespace environment;

/// <summary>
/// Handles input on the floor of the player's own house. An item dragged out of the bag is placed where it is dropped. Holding
/// down on an item in the room opens the <see cref="RoomEditorUI"/> with it.
/// </summary>
public sealed class HouseFloor(GridObjectMapHandler views) : Component, ITouchable
{
    private static readonly Predicate<ItemData> s_isForHouse = static itemData => itemData is GridObjectData and not PlantData;

    private readonly WorldGrid _house = views.World;
    private HeldFurniture? _held;

    /// <summary>The house item that the player drags, or null. Ignores drags within a panel.</summary>
    private HouseItem? DraggedItem =>
        Stage.Input.Dragged is ISlotHolder { Item: HouseItem houseItem } && !Stage.Canvases.HasOpenScreen ? houseItem : null;

    public bool OnTouch(in Touch touch)
    {
        if (touch.Kind != TouchKind.Drop || _held?.TryPlace() != true) return false;

        Release();
        SystemLocator.EnvironmentSystem.MapHandler?.SoftLoad();
        return true;
    }

    protected override void OnCreate()
    {
        GridArea area = _house.area;
        Vector2 size = new Vector2(area.size.x, area.size.y + WallPieces.FrontRows) * area.cellSize; // includes the front of the back wall
        Object.Add(new Sprite { Layer = Layer.Ground, TouchShape = new Shape.Box(size.X, size.Y, area.origin + size / 2) });
    }

    protected override void OnEnable()
    {
        _house.ObjectAdded += SystemLocator.InventorySystem.RemoveItem; // a placed item leaves the bag
        SystemLocator.InputService.AddHoldListener(OnWorldHold);
    }

    protected override void OnUpdate()
    {
        if (PlayerBagView.OnScreen is { } bag) bag.IsUsedHere = s_isForHouse;
        if (DraggedItem != _held?.Item) Release();
        if (DraggedItem is not { } houseItem) return;

        _held ??= new HeldFurniture(views, houseItem);
        _held.MoveTo(Stage.World.PointAt(Stage.Input.Pointer));
    }

    protected override void OnDisable()
    {
        Release();
        PlayerBagView.OnScreen?.IsUsedHere = null;
        SystemLocator.InputService.RemoveHoldListener(OnWorldHold);
        _house.ObjectAdded -= SystemLocator.InventorySystem.RemoveItem;
    }

    private bool OnWorldHold(Vector2 point)
    {
        if (_house.GetObjectAt(_house.area.WorldToCell(point)) is not HouseItem houseItem) return false;

        RoomEditorUI.Open(houseItem);
        return true;
    }

    private void Release()
    {
        _held?.Release();
        _held = null;
    }
}
