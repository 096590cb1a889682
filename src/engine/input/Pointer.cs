using System.Numerics;

namespace engine;

/// <summary>
/// Hit testing and dispatch for the pointer: hover, click, hold, drag and drop. A touch goes to the topmost target first, then to
/// its parents or the objects behind it, until one handles it.
/// </summary>
internal sealed class Pointer(Stage stage)
{
    private const float HoldSeconds = 0.5f;

    // A drag in the world that is shorter than this may be a click that slipped.
    private const float SlipSeconds = 0.2f;

    // How long an item stays chosen. A slow or trembling hand may need 8 s from the item to its target.
    private const double ChosenSeconds = 10;

    // Distance that turns a press into a drag, in canvas units, so that it is the same on every screen size. Large enough for an
    // unsteady hand.
    private const float DragDistance = 24;

    // Largest distance between the two presses of a double click. The operating system doesn't recognise one with long presses.
    private const float UnsteadyDistance = 2 * DragDistance;

    // Elements or objects under the pointer, from front to back.
    private readonly List<ITouchable> _under = [];
    private readonly List<ITouchable> _hovered = [];
    private readonly List<ITouchable> _pressed = [];
    private readonly InputDebounce _debounce = new(stage);

    // The target that has handled the press, until it gets the release.
    private ITouchable? _pressTarget;
    private ITouchable? _dragged;

    // The item selected by the previous tap, while the current tap offers it to its targets.
    private ITouchable? _offered;
    private Canvas? _screen;
    private Vector2 _pressedAt;
    private Vector2 _pressedPoint;
    private Vector2 _draggedTo;
    private float _heldSeconds;
    private double _pressedNow;
    private double _chosenAt;
    private bool _isHasty;
    private bool _isResting;

    // Position of the last press that a target has handled. After one that hit nothing, as during a dark scene change, the player
    // may press again at once.
    private Vector2 _lastHitAt;

    public Vector2 Position { get; private set; }
    public bool IsDown { get; private set; }
    public ITouchable? Dragged => _offered ?? Chosen ?? _dragged;

    /// <inheritdoc cref="Input.Chosen"/>
    public ITouchable? Chosen { get; set { (field, _chosenAt) = (value, stage.Now); } }

    /// <inheritdoc cref="Input.IsDoubleClick"/>
    public bool IsDoubleClick { get; private set; }

    /// <summary>Updates hover and hold every frame, since targets also move, appear and vanish under a pointer at rest.</summary>
    public void Advance(float seconds)
    {
        CancelUnusable();
        if (!IsDown && stage.Now - _chosenAt >= ChosenSeconds) Chosen = null; // a press that has begun in time still counts
        HitTest();
        if (!IsDown || _dragged is not null || _heldSeconds >= HoldSeconds) return;

        _heldSeconds += seconds;
        if (_heldSeconds >= HoldSeconds && OfferPressed(TouchKind.Hold)) _pressed.Clear();
    }

    /// <summary>Turns hover off until the pointer moves, so that only the widget focused by key is highlighted.</summary>
    public void Rest() => _isResting = !IsDown;

    public void MoveTo(Vector2 pixels)
    {
        Position = pixels;
        _isResting = false;
        HitTest();
        if (!IsDown) return;

        if (_dragged is null) TryDrag();
        else Send(_dragged, TouchKind.Drag, since: _draggedTo);
        _draggedTo = pixels;
    }

    public void Press(bool isDouble)
    {
        if (IsDown) return;
        bool isNear = IsNear(_lastHitAt, UnsteadyDistance);
        IsDoubleClick = isDouble || (isNear && _debounce.IsQuick);
        _isHasty = _debounce.Strike(_screen, isMeant: !isDouble && !isNear);
        if (_isHasty && _screen is not null) return;

        IsDown = true;
        _isResting = false;
        _heldSeconds = 0;
        _pressedNow = stage.Now;
        (_pressedAt, _pressedPoint) = (Position, stage.World.PointAt(Position));
        _pressed.Clear();
        _pressed.AddRange(_under);
        if (!KeepsTyping) stage.Input.Focused = null;
        _pressTarget = Offer(_pressed, TouchKind.Press);
        if (_pressTarget is not null) _lastHitAt = Position;
    }

    public void Release()
    {
        if (!IsDown) return;
        IsDown = false;
        _debounce.HeldSeconds = stage.Now - _pressedNow;
        CancelUnusable();
        HitTest();
        if (_dragged is null) Click();
        else Drop(_dragged);
        HitTest();
    }

    public void Scroll(float notches)
    {
        if (_pressTarget is not null) return; // scrolling would move another button under the pressed pointer
        Offer(_under, TouchKind.Wheel, notches: notches);
    }

    /// <summary>Whether the text field keeps the focus: the click has hit only the background beside it.</summary>
    private bool KeepsTyping =>
        stage.Input.Focused is TextField && _under.Count > 0 && _under.TrueForAll(static thing => thing is Element and not Widget);

    private void Click()
    {
        if (_pressTarget is { } presser) Send(presser, TouchKind.Release);
        _pressTarget = null;
        Tap();
        _pressed.Clear();
    }

    private bool Tap()
    {
        if (_isHasty) return true; // ignores only the click: a hold steers the player character

        (_offered, Chosen) = (Chosen, null); // before the click, whose target may select a new item
        bool wasTaken = OfferPressed(TouchKind.Click);
        _offered = null;
        return wasTaken;
    }

    private void Drop(ITouchable dragged)
    {
        bool wasTaken = IsSlip(dragged) && Tap();
        Chosen = null;
        _pressed.Clear();
        _under.Remove(dragged); // an item can't be dropped on itself
        wasTaken = wasTaken || Offer(_under, TouchKind.Drop) is not null;
        _dragged = null;
        Send(dragged, TouchKind.DragEnd, wasTaken: wasTaken);
    }

    /// <summary>
    /// Runs on every move until a target accepts the drag. A vertical list declines while the pointer moves sideways.
    /// </summary>
    private void TryDrag()
    {
        if (IsNear(_pressedAt)) return;

        _dragged = Offer(_pressed, TouchKind.DragStart, since: _pressedAt);
        if (_dragged is null) return;
        if (_dragged is Element) Chosen = null;
        _pressed.RemoveRange(_pressed.IndexOf(_dragged), _pressed.Count - _pressed.IndexOf(_dragged));
        if (_pressTarget is { } presser) Send(presser, TouchKind.Release);
        _pressTarget = null;
    }

    private bool IsNear(Vector2 pixels, float distance = DragDistance) =>
        Vector2.Distance(Position, pixels) < distance * stage.Canvases.PixelsPerUnit;

    /// <summary>
    /// Whether a drag was meant as a click: a quick click on a door that slipped a little, so that the ground behind took it as a
    /// drag. Never for elements, since a flick scrolls a list.
    /// </summary>
    private bool IsSlip(ITouchable dragged) => dragged is not Element && stage.Now - _pressedNow <= SlipSeconds;

    private void CancelUnusable()
    {
        if (Chosen is { } chosen && !IsUsable(chosen)) Chosen = null;
        if (_pressTarget is { } presser && !IsUsable(presser))
        {
            _pressTarget = null;
            _pressed.Clear();
            Send(presser, TouchKind.Cancel);
        }
        if (_dragged is { } dragged && !IsUsable(dragged))
        {
            _dragged = null;
            Send(dragged, TouchKind.Cancel);
        }
    }

    /// <summary>Hit test at the pointer's position, with enter and leave events for hover.</summary>
    private void HitTest()
    {
        _under.Clear();
        Element? top = stage.Canvases.FindAt(Position);
        _screen = top?.Canvas;
        for (Element? element = top; element is not null; element = element.Parent)
        {
            if (element.IsUsable) _under.Add(element);
        }
        if (top is null && stage.Frame.Shows(Position)) stage.World.FindTouched(stage.World.PointAt(Position), _under);

        // In the world, only the frontmost object is highlighted.
        int felt = top is null ? Math.Min(1, _under.Count) : _under.Count;
        if (_isResting || (_pressTarget is { } presser && !_under.Contains(presser))) felt = 0;
        Hover(felt);
    }

    private void Hover(int felt)
    {
        for (int i = _hovered.Count - 1; i >= 0; i--)
        {
            ITouchable left = _hovered[i];
            if (_under.IndexOf(left, 0, felt) >= 0) continue;
            _hovered.RemoveAt(i);
            Send(left, TouchKind.Leave);
        }
        for (int i = 0; i < felt; i++)
        {
            if (_hovered.Contains(_under[i])) continue;
            _hovered.Add(_under[i]);
            if (_under[i] is Button && stage.Input.Focused is Button) stage.Input.Focused = null; // highlight only one button
            Send(_under[i], TouchKind.Enter);
        }
    }

    private bool OfferPressed(TouchKind kind)
    {
        for (int i = 0; i < _pressed.Count; i++)
        {
            if (!_under.Contains(_pressed[i]) && !HasMovedAway(_pressed[i])) continue;
            // From front to back, each target is offered the selected item, and clicked if it doesn't take it.
            if ((_offered is not null && Send(_pressed[i], TouchKind.Drop)) || Send(_pressed[i], kind)) return true;
        }
        return false;
    }

    /// <summary>
    /// Whether an object in the world has moved away from a pointer that stayed where it was pressed. It is still the target.
    /// </summary>
    private bool HasMovedAway(ITouchable thing) => thing is Component && _screen is null && IsUsable(thing) && IsNear(_pressedAt);

    private ITouchable? Offer(List<ITouchable> things, TouchKind kind, Vector2? since = null, float notches = 0)
    {
        for (int i = 0; i < things.Count; i++)
        {
            if (Send(things[i], kind, since, notches)) return things[i];
        }
        return null;
    }

    private bool Send(ITouchable thing, TouchKind kind, Vector2? since = null, float notches = 0, bool wasTaken = false)
    {
        // The camera may have moved since the press, so a tap in the world uses the position of its press.
        bool isByTap = kind == TouchKind.Drop && _offered is not null, isTap = isByTap || kind == TouchKind.Click;
        Vector2 point = isTap && thing is not Element ? _pressedPoint : PointFor(thing, Position);
        var touch = new Touch(kind, point)
        {
            Moved = since is { } before ? point - PointFor(thing, before) : Vector2.Zero,
            Dragged = Dragged,
            IsByTap = isByTap,
            Notches = notches,
            WasDropAccepted = wasTaken,
        };
        try
        {
            return thing.OnTouch(touch);
        }
        catch (Exception error)
        {
            stage.Log.Exception(error, thing);
            return true; // handled: the objects behind must not receive it as well
        }
    }

    private Vector2 PointFor(ITouchable thing, Vector2 pixels) =>
        thing is Element element ? element.FromWindow(pixels) : stage.World.PointAt(pixels);

    private static bool IsUsable(ITouchable thing) => thing switch
    {
        Element element => element.IsUsable,
        Component component => component.IsRunning,
        _ => true,
    };
}
