using System.Numerics;
using audio;
using core;
using item;
using userInterface;

namespace environment;

/// <summary>
/// Here she furnishes her house. What she taps in the room or takes out of the drawer is in her hands, until she puts it
/// down, puts it away or leaves it where it was. It is left there, too, whatever else closes the editor: see
/// <see cref="HeldThing"/>.
/// </summary>
public sealed class RoomEditorUI : ContentView
{
    // How far a key moves the view.
    private const float KeyWay = 4;

    private readonly StorageDrawer _drawer;
    private readonly GridObjectControlView _controls;
    private readonly CloseButton _close;
    private readonly FurnishingLesson _lesson;
    private WorldGridMapHandler _home = null!;
    private FloorMarks? _marks;
    private RoomView _view = null!;
    private HeldThing? _held;

    // From the point where she has grabbed a thing to the middle of its cells.
    private Vector2 _grip;

    // The point of the room by which she pulls the view.
    private Vector2 _pulledAt;
    private bool _isDraggedOut;
    private bool _hasTurned;

    public RoomEditorUI(Kit kit)
    {
        _drawer = new StorageDrawer(kit) { Picked = PickUp, Taken = DragOut, LetGo = DropHere };
        _controls = new GridObjectControlView(kit);
        _controls.OnPlaceClick += PutDown;
        _controls.OnRotateClick += Turn;
        _controls.OnCancelClick += LetGo;
        _controls.OnReleaseClick += PutAway;
        _close = new CloseButton(kit, UISystem.Panels.Pop) { Name = "close", X = -32, Y = 32, IsVisible = false };
        _lesson = new FurnishingLesson(kit);
        Children =
        [
            new RoomTouch { Width = Length.Fill, Height = Length.Fill, Tapped = Tap, Grabbed = Grab, Dragged = Drag },
            new Sign(kit, HomeTexts.Furnish),
            _drawer,
            _close,
            _controls,
            _lesson,
        ];
    }

    private WorldGrid World => _home.World;

    /// <summary>Opens it for the house where she is.</summary>
    /// <param name="thing">What she has in her hands already.</param>
    public static void Open(HouseItem? thing = null) => UISystem.Panels.Push<RoomEditorUI>(editor =>
    {
        if (thing is not null) editor.Lift(thing);
    });

    protected override void OnEnable()
    {
        base.OnEnable();
        _home = SystemLocator.EnvironmentSystem.MapHandler
            ?? throw new InvalidOperationException($"Nothing can stand in {GLOBAL.CurrentScene}.");
        _home.LetHerOut();
        _view = new RoomView(_home.Object);
        _marks = _home.Object.AddChild("marks").Add(new FloorMarks(World.area));
        _drawer.Refresh();
        Stage.Input.KeyPressed += Push;
    }

    protected override void OnDisable()
    {
        Stage.Input.KeyPressed -= Push;
        LetGo();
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

    /// <summary>Takes a thing of the room into her hands.</summary>
    private void Lift(HouseItem thing)
    {
        if (World.IsLoose(thing))
        {
            Hold(thing);
            return;
        }
        GLOBAL.SoundLibrary.buttonError.PlaySound();
        SystemLocator.UISystem.Answer(thing is WallItem ? HomeTexts.DoorFirst : HomeTexts.EmptyItFirst, thing.Data.icon);
    }

    private void Hold(HouseItem thing)
    {
        _held?.LetGo();
        _held = new HeldThing(_home.Views, thing);
        _grip = default;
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

    /// <summary>The keys that she walks with move what she holds, cell by cell, or the view.</summary>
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
        else if (way != default) _view.MoveBy(new Vector2(way.x, way.y) * KeyWay);
    }

    private void FollowPointer() => _held?.MoveTo(Stage.World.PointAt(Stage.Input.Pointer));

    private void DropHere()
    {
        if (_isDraggedOut) FollowPointer(); // a fast hand has come further since the last frame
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
        _pulledAt = point;
        if (_held is null) return;

        Rect seen = _held.Ground with { Height = _held.Height };
        _grip = seen.Contains(point) ? _held.Ground.Middle - point : default;
    }

    /// <summary>Whoever has nothing in her hands pulls the floor, and sees another part of it.</summary>
    private void Drag(Vector2 point)
    {
        if (_held is not null) _held.MoveTo(point + _grip);
        else _view.MoveBy(_pulledAt - point);
    }

    private HouseItem? ThingAt(Vector2 point) => World.GetObjectAt(World.area.WorldToCell(point)) as HouseItem;

    private void Turn()
    {
        _held?.Turn();
        _hasTurned = true;
    }

    private void PutDown()
    {
        if (_held is not { } held) return;
        if (!held.PutDown())
        {
            GLOBAL.SoundLibrary.buttonError.PlaySound();
            _controls.Shake();
            if (held.Thing is DoorItem) SystemLocator.UISystem.Answer(HomeTexts.WallFirst, held.Thing.Data.icon);
            return;
        }
        GLOBAL.SoundLibrary.onDropBag.PlaySound();
        _lesson.End();
        Vector2 place = held.Ground.Middle;
        LetGo();
        Look();
        TakeNext(held.Thing, place);
    }

    /// <summary>A room has many boards: of those, the next one is in her hands at once.</summary>
    private void TakeNext(HouseItem last, Vector2 place)
    {
        if (last is not (FloorItem or WallItem) || _drawer.Find(last.Data) is not { } next) return;

        Hold(next);
        _held!.Turn(last.Facing);
        _held.MoveNear(place);
    }

    private void PutAway()
    {
        if (_held is not { Thing: var thing }) return;

        LetGo();
        if (!World.Remove(thing, processRelease: true)) return;

        SystemLocator.InventorySystem.PutAway(thing);
        _lesson.End();
        GLOBAL.SoundLibrary.pickUpBag.PlaySound();
        Look();
    }

    /// <summary>Whatever she holds is left where it was.</summary>
    private void LetGo()
    {
        _held?.LetGo();
        _held = null;
        _isDraggedOut = false;
    }

    private void Look()
    {
        _home.SoftLoad();
        _drawer.Refresh();
    }
}
