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
    private readonly FurnishingTutorial _lesson;
    private WorldGridMapHandler _home = null!;
    private FloorMarks? _marks;
    private RoomEditorCamera _view = null!;
    private HeldFurniture? _held;

    // Offset from the grabbed point to the middle of the item's cells.
    private Vector2 _grabOffset;

    // Point of the room at which the player has started to drag the view, in world units.
    private Vector2 _dragStart;
    private bool _isDraggedOut;
    private bool _hasTurned;

    public RoomEditorUI(UITheme theme)
    {
        _drawer = new StorageDrawer(theme) { Picked = PickUp, Taken = DragOut, Released = DropHere };
        _controls = new GridObjectControlView(theme);
        _controls.OnPlaceClick += PutDown;
        _controls.OnRotateClick += Rotate;
        _controls.OnCancelClick += Release;
        _controls.OnReleaseClick += PutAway;
        _close = new CloseButton(theme, UISystem.Panels.Pop) { Name = "close", X = -32, Y = 32, IsVisible = false };
        _lesson = new FurnishingTutorial(theme);
        Children =
        [
            new RoomTouch { Width = Length.Fill, Height = Length.Fill, Tapped = Tap, Grabbed = Grab, Dragged = Drag },
            new TitleSign(theme, HomeTexts.Furnish),
            _drawer,
            _close,
            _controls,
            _lesson,
        ];
    }

    private WorldGrid World => _home.World;

    /// <summary>Opens the editor for the current house.</summary>
    /// <param name="thing">Item that the player holds from the start, or null.</param>
    public static void Open(HouseItem? thing = null) => UISystem.Panels.Push<RoomEditorUI>(editor =>
    {
        if (thing is not null) editor.Lift(thing);
    });

    protected override void OnEnable()
    {
        base.OnEnable();
        _home = SystemLocator.EnvironmentSystem.MapHandler
            ?? throw new InvalidOperationException($"{GLOBAL.CurrentScene} has no grid.");
        _home.LetHerOut();
        _view = new RoomEditorCamera(_home.Object);
        _marks = _home.Object.AddChild("marks").Add(new FloorMarks(World.area));
        _drawer.Refresh();
        Stage.Input.KeyPressed += Push;
    }

    protected override void OnDisable()
    {
        Stage.Input.KeyPressed -= Push;
        Release();
        _marks?.End();
        _view.End();
        _drawer.Unset();
        _home.LetHerIn();
        base.OnDisable();
    }

    protected override void OnUpdate()
    {
        if (_isDraggedOut) FollowPointer();
        if (_held is not null) _view.KeepInSight(_held.Ground);
        _close.IsVisible = _held is null;
        _drawer.Slide(isNeeded: _held is null);
        _controls.Follow(_isDraggedOut ? null : _held, _lesson.Follow(_held, _hasTurned));
    }

    /// <summary>Takes an item from the room, or explains why it can't be moved.</summary>
    private void Lift(HouseItem thing)
    {
        if (World.IsRemovable(thing))
        {
            Hold(thing);
            return;
        }
        GLOBAL.SoundLibrary.buttonError.PlaySound();
        SystemLocator.UISystem.Answer(thing is WallItem ? HomeTexts.DoorFirst : HomeTexts.EmptyItFirst, thing.Data.icon);
    }

    private void Hold(HouseItem thing)
    {
        _held?.Release();
        _held = new HeldFurniture(_home.Views, thing);
        _grabOffset = default;
        GLOBAL.SoundLibrary.pickUpBag.PlaySound();
    }

    private void PickUp(ItemSlotView stack)
    {
        if (stack.Item is not HouseItem thing) return;

        Hold(thing);
        _held!.MoveNear(Stage.World.View.Area.Middle);
    }

    private void DragOut(ItemSlotView stack)
    {
        if (stack.Item is not HouseItem thing) return;

        Hold(thing);
        _isDraggedOut = true;
    }

    /// <summary>The walking keys move the held item by one cell or, without an item, the view.</summary>
    private void Push(Key key)
    {
        GridPoint way = key switch
        {
            Key.A => new(-1, 0),
            Key.D => new(1, 0),
            Key.S => new(0, -1),
            Key.W => new(0, 1),
            _ => default,
        };
        if (_held is not null && way != default) _held.MoveBy(way);
        else if (way != default) _view.MoveBy(new Vector2(way.x, way.y) * KeyStep);
    }

    private void FollowPointer() => _held?.MoveTo(Stage.World.PointAt(Stage.Input.Pointer));

    private void DropHere()
    {
        if (_isDraggedOut) FollowPointer(); // the pointer has moved since last frame
        _isDraggedOut = false;
    }

    private void Tap(Vector2 point)
    {
        if (_held is not null) _held.MoveTo(point);
        else if (ThingAt(point) is { } thing) Lift(thing);
    }

    private void Grab(Vector2 point)
    {
        if (_held is null && ThingAt(point) is { } thing) Lift(thing);
        _dragStart = point;
        if (_held is null) return;

        Rect seen = _held.Ground with { Height = _held.Height };
        _grabOffset = seen.Contains(point) ? _held.Ground.Middle - point : default;
    }

    /// <summary>Drags the held item or, without one, the view.</summary>
    private void Drag(Vector2 point)
    {
        if (_held is not null) _held.MoveTo(point + _grabOffset);
        else _view.MoveBy(_dragStart - point);
    }

    private HouseItem? ThingAt(Vector2 point) => World.GetObjectAt(World.area.WorldToCell(point)) as HouseItem;

    private void Rotate()
    {
        _held?.Rotate();
        _hasTurned = true;
    }

    private void PutDown()
    {
        if (_held is not { } held) return;
        if (!held.PutDown())
        {
            GLOBAL.SoundLibrary.buttonError.PlaySound();
            _controls.Shake();
            if (held.Refusal is { } reason) SystemLocator.UISystem.Answer(reason, held.Thing.Data.icon);
            return;
        }
        GLOBAL.SoundLibrary.onDropBag.PlaySound();
        _lesson.End();
        Vector2 place = held.Ground.Middle;
        Release();
        RefreshViews();
        TakeNext(held.Thing, place);
    }

    /// <summary>After a floor or wall, takes the next one of the same kind, since a room needs many of them.</summary>
    private void TakeNext(HouseItem last, Vector2 place)
    {
        if (last is not (FloorItem or WallItem) || _drawer.Find(last.Data) is not { } next) return;

        Hold(next);
        _held!.Rotate(last.Facing);
        _held.MoveNear(place);
    }

    private void PutAway()
    {
        if (_held is not { Thing: var thing }) return;

        Release();
        if (!World.Remove(thing, processRelease: true)) return;

        SystemLocator.InventorySystem.StoreItem(thing);
        _lesson.End();
        GLOBAL.SoundLibrary.pickUpBag.PlaySound();
        RefreshViews();
    }

    /// <summary>Drops the held item. Unless it has been placed, it stays where it was.</summary>
    private void Release()
    {
        _held?.Release();
        _held = null;
        _isDraggedOut = false;
    }

    private void RefreshViews()
    {
        _home.SoftLoad();
        _drawer.Refresh();
    }
}
