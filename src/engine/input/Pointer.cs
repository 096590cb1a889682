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
    private const float MaxSlipSeconds = 0.2f;

    // How long an item stays selected after a tap. A slow or trembling hand may need 8 s from the item to its target.
    private const double SelectionSeconds = 10;

    // Distance that turns a press into a drag, in canvas units, so that it is the same on every screen size. Large enough for an
    // unsteady hand.
    private const float DragDistance = 24;

    // Largest distance between the two presses of a double click. The operating system doesn't recognize one with long presses.
    private const float DoubleClickDistance = 2 * DragDistance;

    // Elements or objects under the pointer, from front to back.
    private readonly List<ITouchable> _targetsUnderPointer = [];
    private readonly List<ITouchable> _hoveredTargets = [];
    private readonly List<ITouchable> _pressedTargets = [];
    private readonly InputDebounce _debounce = new(stage);

    // The target that has handled the press, until it gets the release.
    private ITouchable? _pressTarget;
    private ITouchable? _draggedTarget;

    // The item selected by the previous tap, while the current tap offers it to its targets.
    private ITouchable? _offeredItem;
    private Canvas? _canvasUnderPointer;
    private Vector2 _pressPosition;
    private Vector2 _pressWorldPoint;
    private Vector2 _lastDragPosition;
    private float _heldSeconds;
    private double _pressTime;
    private double _selectionTime;
    private bool _isPressTooSoon;
    private bool _isHoverSuspended;

    // Position of the last press that a target has handled. After one that hit nothing, as during a dark scene change, the player
    // may press again at once.
    private Vector2 _lastHitPosition;

    public Vector2 Position { get; private set; }
    public bool IsDown { get; private set; }
    public ITouchable? Dragged => _offeredItem ?? SelectedItem ?? _draggedTarget;

    /// <inheritdoc cref="Input.SelectedItem"/>
    public ITouchable? SelectedItem
    {
        get;
        set
        {
            field = value;
            _selectionTime = stage.Now;
        }
    }

    /// <inheritdoc cref="Input.IsDoubleClick"/>
    public bool IsDoubleClick { get; private set; }

    /// <summary>Updates hover and hold every frame, since targets also move, appear and vanish under a pointer at rest.</summary>
    public void Update(float seconds)
    {
        CancelUnusable();
        // A press that has begun in time still drops the selected item.
        if (!IsDown && stage.Now - _selectionTime >= SelectionSeconds) SelectedItem = null;
        HitTest();
        if (!IsDown || _draggedTarget is not null || _heldSeconds >= HoldSeconds) return;

        _heldSeconds += seconds;
        if (_heldSeconds >= HoldSeconds && SendToPressed(TouchKind.Hold)) _pressedTargets.Clear();
    }

    /// <summary>Turns hover off until the pointer moves, so that only the widget focused by key is highlighted.</summary>
    public void SuspendHover() => _isHoverSuspended = !IsDown;

    public void MoveTo(Vector2 pixels)
    {
        Position = pixels;
        _isHoverSuspended = false;
        HitTest();
        if (!IsDown) return;

        if (_draggedTarget is null) TryDrag();
        else Send(_draggedTarget, TouchKind.Drag, previousPosition: _lastDragPosition);
        _lastDragPosition = pixels;
    }

    public void Press(bool isDouble)
    {
        if (IsDown) return;
        bool isNear = IsNear(_lastHitPosition, DoubleClickDistance);
        IsDoubleClick = isDouble || (isNear && _debounce.IsWithinDoubleClick);
        // A press at another place is meant, unless the system reports it as the second one of a double click.
        _isPressTooSoon = !_debounce.TryAcceptPress(_canvasUnderPointer, isIntended: !isDouble && !isNear);
        // In the world, a press that comes too soon is not ignored, only its click: see `Tap`.
        if (_isPressTooSoon && _canvasUnderPointer is not null) return;

        IsDown = true;
        _isHoverSuspended = false;
        _heldSeconds = 0;
        _pressTime = stage.Now;
        _pressPosition = Position;
        _pressWorldPoint = stage.World.PointAt(Position);
        _pressedTargets.Clear();
        _pressedTargets.AddRange(_targetsUnderPointer);
        if (!KeepsTextFocus) stage.Input.Focused = null;
        _pressTarget = SendToFirst(_pressedTargets, TouchKind.Press);
        if (_pressTarget is not null) _lastHitPosition = Position;
    }

    public void Release()
    {
        if (!IsDown) return;
        IsDown = false;
        _debounce.LastHoldSeconds = stage.Now - _pressTime;
        CancelUnusable();
        HitTest();
        if (_draggedTarget is null) Click();
        else Drop(_draggedTarget);
        // The click may have opened or closed a screen, so the pointer may be over something else.
        HitTest();
    }

    public void Scroll(float notches)
    {
        // Scrolling would move another button under the pressed pointer.
        if (_pressTarget is not null) return;
        SendToFirst(_targetsUnderPointer, TouchKind.Wheel, notches: notches);
    }

    /// <summary>Whether the text field keeps the focus: the click has hit only the background beside it.</summary>
    private bool KeepsTextFocus =>
        stage.Input.Focused is TextField && _targetsUnderPointer.Count > 0
        && _targetsUnderPointer.TrueForAll(static target => target is Element and not Widget);

    private void Click()
    {
        if (_pressTarget is { } target) Send(target, TouchKind.Release);
        _pressTarget = null;
        Tap();
        _pressedTargets.Clear();
    }

    /// <summary>
    /// Offers the selected item to the targets under the pointer, or clicks them. Returns whether one has handled the tap, or it came
    /// too soon and is ignored.
    /// </summary>
    private bool Tap()
    {
        // A click that comes too soon is ignored, but a longer press still steers the player character.
        if (_isPressTooSoon) return true;

        // Deselected before the click, whose target may select a new item.
        _offeredItem = SelectedItem;
        SelectedItem = null;
        bool wasHandled = SendToPressed(TouchKind.Click);
        _offeredItem = null;
        return wasHandled;
    }

    private void Drop(ITouchable dragged)
    {
        bool wasAccepted = IsSlip(dragged) && Tap();
        SelectedItem = null;
        _pressedTargets.Clear();
        _targetsUnderPointer.Remove(dragged); // an item can't be dropped on itself
        if (!wasAccepted) wasAccepted = SendToFirst(_targetsUnderPointer, TouchKind.Drop) is not null;
        _draggedTarget = null;
        Send(dragged, TouchKind.DragEnd, wasDropAccepted: wasAccepted);
    }

    /// <summary>
    /// Runs on every move until a target accepts the drag. A list declines while the pointer moves sideways.
    /// </summary>
    private void TryDrag()
    {
        if (IsNear(_pressPosition)) return;

        _draggedTarget = SendToFirst(_pressedTargets, TouchKind.DragStart, previousPosition: _pressPosition);
        if (_draggedTarget is null) return;
        if (_draggedTarget is Element) SelectedItem = null;
        // If the drag turns out to be a slip, only targets in front of the dragged one are clicked.
        int draggedIndex = _pressedTargets.IndexOf(_draggedTarget);
        _pressedTargets.RemoveRange(draggedIndex, _pressedTargets.Count - draggedIndex);
        if (_pressTarget is { } target) Send(target, TouchKind.Release);
        _pressTarget = null;
    }

    private bool IsNear(Vector2 pixels, float distance = DragDistance) =>
        Vector2.Distance(Position, pixels) < distance * stage.Canvases.PixelsPerUnit;

    /// <summary>
    /// Whether a drag was meant as a click: a quick click on a door that slipped a little, so the ground behind took it as a
    /// drag. Never for elements, since a flick scrolls a list.
    /// </summary>
    private bool IsSlip(ITouchable dragged) => dragged is not Element && stage.Now - _pressTime <= MaxSlipSeconds;

    private void CancelUnusable()
    {
        if (SelectedItem is { } selected && !IsUsable(selected)) SelectedItem = null;
        if (_pressTarget is { } target && !IsUsable(target))
        {
            _pressTarget = null;
            _pressedTargets.Clear();
            Send(target, TouchKind.Cancel);
        }
        if (_draggedTarget is { } dragged && !IsUsable(dragged))
        {
            _draggedTarget = null;
            Send(dragged, TouchKind.Cancel);
        }
    }

    /// <summary>Hit test at the pointer's position, with enter and leave events for hover.</summary>
    private void HitTest()
    {
        _targetsUnderPointer.Clear();
        Element? top = stage.Canvases.FindAt(Position);
        _canvasUnderPointer = top?.Canvas;
        for (Element? element = top; element is not null; element = element.Parent)
        {
            if (element.IsUsable) _targetsUnderPointer.Add(element);
        }
        bool isInWorld = top is null && stage.Frame.Contains(Position);
        if (isInWorld) stage.World.FindTouchablesAt(stage.World.PointAt(Position), _targetsUnderPointer);

        // In the world, only the frontmost object is highlighted.
        int hoverCount = top is null ? Math.Min(1, _targetsUnderPointer.Count) : _targetsUnderPointer.Count;
        if (_isHoverSuspended || (_pressTarget is { } target && !_targetsUnderPointer.Contains(target))) hoverCount = 0;
        Hover(hoverCount);
    }

    private void Hover(int hoverCount)
    {
        for (int i = _hoveredTargets.Count - 1; i >= 0; i--)
        {
            ITouchable target = _hoveredTargets[i];
            if (_targetsUnderPointer.IndexOf(target, 0, hoverCount) >= 0) continue;
            _hoveredTargets.RemoveAt(i);
            Send(target, TouchKind.Leave);
        }
        for (int i = 0; i < hoverCount; i++)
        {
            ITouchable target = _targetsUnderPointer[i];
            if (_hoveredTargets.Contains(target)) continue;
            _hoveredTargets.Add(target);
            if (target is Button && stage.Input.Focused is Button) stage.Input.Focused = null; // highlights only one button
            Send(target, TouchKind.Enter);
        }
    }

    private bool SendToPressed(TouchKind kind)
    {
        for (int i = 0; i < _pressedTargets.Count; i++)
        {
            ITouchable target = _pressedTargets[i];
            if (!_targetsUnderPointer.Contains(target) && !HasMovedAway(target)) continue;
            // From front to back, each target is offered the selected item, and clicked if it doesn't take it.
            if (_offeredItem is not null && Send(target, TouchKind.Drop)) return true;
            if (Send(target, kind)) return true;
        }
        return false;
    }

    /// <summary>
    /// Whether an object in the world has moved away from a pointer that stayed where it was pressed. It is still the target.
    /// </summary>
    private bool HasMovedAway(ITouchable target) =>
        target is Component && _canvasUnderPointer is null && IsUsable(target) && IsNear(_pressPosition);

    private ITouchable? SendToFirst(List<ITouchable> targets, TouchKind kind, Vector2? previousPosition = null, float notches = 0)
    {
        for (int i = 0; i < targets.Count; i++)
        {
            if (Send(targets[i], kind, previousPosition, notches)) return targets[i];
        }
        return null;
    }

    private bool Send(ITouchable target, TouchKind kind, Vector2? previousPosition = null, float notches = 0, bool wasDropAccepted = false)
    {
        // The camera may have moved since the press, so a tap in the world uses the position of its press.
        bool isByTap = kind == TouchKind.Drop && _offeredItem is not null;
        bool isTap = isByTap || kind == TouchKind.Click;
        Vector2 point = isTap && target is not Element ? _pressWorldPoint : PointFor(target, Position);
        var touch = new Touch(kind, point)
        {
            Delta = previousPosition is { } previous ? point - PointFor(target, previous) : Vector2.Zero,
            Dragged = Dragged,
            IsByTap = isByTap,
            Notches = notches,
            WasDropAccepted = wasDropAccepted,
        };
        try
        {
            return target.OnTouch(touch);
        }
        catch (Exception error)
        {
            stage.Log.Exception(error, target);
            // Counts as handled, or the objects behind would receive it as well.
            return true;
        }
    }

    private Vector2 PointFor(ITouchable target, Vector2 pixels) =>
        target is Element element ? element.FromWindow(pixels) : stage.World.PointAt(pixels);

    private static bool IsUsable(ITouchable target) => target switch
    {
        Element element => element.IsUsable,
        Component component => component.IsRunning,
        _ => true,
    };
}
