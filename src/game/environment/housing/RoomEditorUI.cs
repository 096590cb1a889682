using System.Numerics;
using audio;
using core;
using item;
using userInterface;

namespace environment;

/// <summary>
/// Screen for furnishing the house. The player takes an item from the room or from the storage drawer, and then places it, stores
/// it or cancels. If the screen is closed meanwhile, the item stays where it was: see <see cref="HeldFurniture"/>.
/// </summary>
public sealed class RoomEditorUI : ContentView
{
    // World units by which a key press moves the view.
    private const float KeyStep = 4;

    private readonly StorageDrawer _drawer;
    private readonly GridObjectControlView _controls;
    private readonly CloseButton _close;
    private readonly FurnishingTutorial _tutorial;
    private WorldGridMapHandler _mapHandler = null!;
    private FloorMarkers? _floorMarkers;
    private RoomEditorCamera _camera = null!;
    private HeldFurniture? _held;

    // Offset from the grabbed point to the middle of the item's cells.
    private Vector2 _grabOffset;

    // Point of the room at which the player has started to drag the view, in world units.
    private Vector2 _dragStart;
    private bool _isDraggingFromDrawer;
    private bool _hasRotated;

    public RoomEditorUI(UITheme theme)
    {
        _drawer = new StorageDrawer(theme) { Tapped = PickUpFromDrawer, DragStarted = DragFromDrawer, DragEnded = EndDragFromDrawer };
        _controls = new GridObjectControlView(theme);
        _controls.OnPlaceClick += PlaceItem;
        _controls.OnRotateClick += Rotate;
        _controls.OnCancelClick += Release;
        _controls.OnReleaseClick += StoreItem;
        _close = new CloseButton(theme, UISystem.Panels.Pop) { Name = "close", X = -32, Y = 32, IsVisible = false };
        _tutorial = new FurnishingTutorial(theme);
        Children =
        [
            new RoomTouch { Width = Length.Fill, Height = Length.Fill, Tapped = Tap, Grabbed = Grab, Dragged = Drag },
            new TitleSign(theme, HomeTexts.EditorTitle),
            _drawer,
            _close,
            _controls,
            _tutorial,
        ];
    }

    private WorldGrid World => _mapHandler.World;

    /// <summary>Opens the editor for the current house.</summary>
    /// <param name="houseItem">Item that the player holds from the start, or null.</param>
    public static void Open(HouseItem? houseItem = null) => UISystem.Panels.Push<RoomEditorUI>(editor =>
    {
        if (houseItem is not null) editor.PickUpFromRoom(houseItem);
    });

    protected override void OnEnable()
    {
        base.OnEnable();
        _mapHandler = SystemLocator.EnvironmentSystem.MapHandler
            ?? throw new InvalidOperationException($"{GLOBAL.CurrentScene} has no grid.");
        _mapHandler.RemovePlayer();
        _camera = new RoomEditorCamera(_mapHandler.Object);
        _floorMarkers = _mapHandler.Object.AddChild("floor markers").Add(new FloorMarkers(World.area));
        _drawer.Refresh();
        Stage.Input.KeyPressed += OnKeyPressed;
    }

    protected override void OnDisable()
    {
        Stage.Input.KeyPressed -= OnKeyPressed;
        Release();
        _floorMarkers?.End();
        _camera.End();
        _drawer.Unset();
        _mapHandler.RestorePlayer();
        base.OnDisable();
    }

    protected override void OnUpdate()
    {
        if (_isDraggingFromDrawer) FollowPointer();
        if (_held is not null) _camera.KeepInView(_held.Ground);
        _close.IsVisible = _held is null;
        _drawer.Slide(isNeeded: _held is null);
        _controls.Follow(_isDraggingFromDrawer ? null : _held, _tutorial.Update(_held, _hasRotated));
    }

    /// <summary>Takes an item from the room, or explains why it can't be moved.</summary>
    private void PickUpFromRoom(HouseItem houseItem)
    {
        if (World.IsRemovable(houseItem))
        {
            Hold(houseItem);
            return;
        }
        GLOBAL.SoundLibrary.buttonError.PlaySound();
        string reason = houseItem is WallItem ? HomeTexts.WallHoldsDoor : HomeTexts.FurnitureNotEmpty;
        SystemLocator.UISystem.ShowFeedback(reason, houseItem.Data.icon);
    }

    private void Hold(HouseItem houseItem)
    {
        _held?.Release();
        _held = new HeldFurniture(_mapHandler.Views, houseItem);
        _grabOffset = default;
        GLOBAL.SoundLibrary.pickUpBag.PlaySound();
    }

    private void PickUpFromDrawer(ItemSlotView stack)
    {
        if (stack.Item is not HouseItem houseItem) return;

        Hold(houseItem);
        _held!.MoveNear(Stage.World.View.Area.Center);
    }

    private void DragFromDrawer(ItemSlotView stack)
    {
        if (stack.Item is not HouseItem houseItem) return;

        Hold(houseItem);
        _isDraggingFromDrawer = true;
    }

    /// <summary>The walking keys move the held item by one cell or, without an item, the view.</summary>
    private void OnKeyPressed(Key key)
    {
        GridPoint direction = key switch
        {
            Key.A => new(-1, 0),
            Key.D => new(1, 0),
            Key.S => new(0, -1),
            Key.W => new(0, 1),
            _ => default,
        };
        if (_held is not null && direction != default) _held.MoveBy(direction);
        else if (direction != default) _camera.MoveBy(new Vector2(direction.x, direction.y) * KeyStep);
    }

    private void FollowPointer() => _held?.MoveTo(Stage.World.PointAt(Stage.Input.Pointer));

    private void EndDragFromDrawer()
    {
        if (_isDraggingFromDrawer) FollowPointer(); // the pointer has moved since last frame
        _isDraggingFromDrawer = false;
    }

    private void Tap(Vector2 point)
    {
        if (_held is not null) _held.MoveTo(point);
        else if (GetItemAt(point) is { } houseItem) PickUpFromRoom(houseItem);
    }

    private void Grab(Vector2 point)
    {
        if (_held is null && GetItemAt(point) is { } houseItem) PickUpFromRoom(houseItem);
        _dragStart = point;
        if (_held is null) return;

        Rect pictureArea = _held.Ground with { Height = _held.Height };
        _grabOffset = pictureArea.Contains(point) ? _held.Ground.Center - point : default;
    }

    /// <summary>Drags the held item or, without one, the view.</summary>
    private void Drag(Vector2 point)
    {
        if (_held is not null) _held.MoveTo(point + _grabOffset);
        else _camera.MoveBy(_dragStart - point);
    }

    private HouseItem? GetItemAt(Vector2 point) => World.GetObjectAt(World.area.WorldToCell(point)) as HouseItem;

    private void Rotate()
    {
        _held?.Rotate();
        _hasRotated = true;
    }

    private void PlaceItem()
    {
        if (_held is not { } held) return;
        if (!held.TryPlace())
        {
            GLOBAL.SoundLibrary.buttonError.PlaySound();
            _controls.Shake();
            if (held.Refusal is { } reason) SystemLocator.UISystem.ShowFeedback(reason, held.Item.Data.icon);
            return;
        }
        GLOBAL.SoundLibrary.onDropBag.PlaySound();
        _tutorial.CompleteStep();
        Vector2 position = held.Ground.Center;
        Release();
        RefreshViews();
        HoldNext(held.Item, position);
    }

    /// <summary>After a floor or wall, takes the next one of the same kind, since a room needs many of them.</summary>
    private void HoldNext(HouseItem last, Vector2 position)
    {
        if (last is not (FloorItem or WallItem) || _drawer.Find(last.Data) is not { } next) return;

        Hold(next);
        _held!.Rotate(last.Facing);
        _held.MoveNear(position);
    }

    private void StoreItem()
    {
        if (_held is not { Item: var houseItem }) return;

        Release();
        if (!World.Remove(houseItem, processRelease: true)) return;

        SystemLocator.InventorySystem.StoreItem(houseItem);
        _tutorial.CompleteStep();
        GLOBAL.SoundLibrary.pickUpBag.PlaySound();
        RefreshViews();
    }

    /// <summary>Drops the held item. Unless it has been placed, it stays where it was.</summary>
    private void Release()
    {
        _held?.Release();
        _held = null;
        _isDraggingFromDrawer = false;
    }

    private void RefreshViews()
    {
        _mapHandler.SoftLoad();
        _drawer.Refresh();
    }
}
