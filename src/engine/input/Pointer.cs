using System.Numerics;

namespace engine;

/// <summary>
/// Tells things what the pointer does to them. Each touch is offered to the topmost thing under it, then to whatever
/// that stands in or before, until one takes it.
/// </summary>
internal sealed class Pointer(Stage stage)
{
    private const float HoldSeconds = 0.5f;

    private const float SlipSeconds = 0.2f;

    // In units of the canvas, so that a hand needs the same calm on every screen. One that trembles still taps.
    private const float DragDistance = 24;

    private readonly List<ITouchable> _under = [];
    private readonly List<ITouchable> _over = [];
    private readonly List<ITouchable> _pressed = [];
    private readonly Haste _haste = new(stage);
    private ITouchable? _presser;
    private ITouchable? _dragged;

    // What she had chosen, while she taps where it goes.
    private ITouchable? _brought;
    private Canvas? _screen;
    private Vector2 _pressedAt;
    private Vector2 _pressedPoint;
    private Vector2 _draggedTo;
    private float _heldSeconds;
    private double _pressedNow;
    private bool _isHasty;
    private bool _isResting;

    // Where she last pressed something. The darkness between two places is nothing: who taps too early there taps again.
    private Vector2 _struckAt;

    public Vector2 Position { get; private set; }
    public bool IsDown { get; private set; }
    public ITouchable? Carried => _brought ?? Chosen ?? _dragged;

    /// <inheritdoc cref="Input.Chosen"/>
    public ITouchable? Chosen { get; set; }

    /// <summary>Things come, go and move under a pointer that rests.</summary>
    public void Advance(float seconds)
    {
        LetGoOfTheGone();
        Look();
        if (!IsDown || _dragged is not null || _heldSeconds >= HoldSeconds) return;

        _heldSeconds += seconds;
        if (_heldSeconds >= HoldSeconds && OfferPressed(TouchKind.Hold)) _pressed.Clear();
    }

    /// <summary>
    /// Something is chosen for the keys. What only happens to lie under the pointer does not light up beside it until that moves.
    /// </summary>
    public void Rest() => _isResting = !IsDown;

    public void MoveTo(Vector2 pixels)
    {
        Position = pixels;
        _isResting = false;
        Look();
        if (!IsDown) return;

        if (_dragged is null) TryDrag();
        else Tell(_dragged, TouchKind.Drag, since: _draggedTo);
        _draggedTo = pixels;
    }

    public void Press(bool isDouble)
    {
        if (IsDown) return;
        _isHasty = _haste.Strike(_screen, isMeant: _screen is not null ? !isDouble : !IsNear(_struckAt));
        if (_isHasty && _screen is not null) return;

        IsDown = true;
        _isResting = false;
        _heldSeconds = 0;
        _pressedNow = stage.Now;
        (_pressedAt, _pressedPoint) = (Position, stage.World.PointAt(Position));
        _pressed.Clear();
        _pressed.AddRange(_under);
        if (!KeepsTyping) stage.Input.Focused = null;
        _presser = Offer(_pressed, TouchKind.Press);
        if (_presser is not null) _struckAt = Position;
    }

    public void Release()
    {
        if (!IsDown) return;
        IsDown = false;
        LetGoOfTheGone();
        Look();
        if (_dragged is null) Click();
        else Drop(_dragged);
        Look();
    }

    public void Scroll(float notches)
    {
        if (_presser is not null) return; // or the list would put another button under her finger
        Offer(_under, TouchKind.Wheel, notches: notches);
    }

    /// <summary>Who clicks on the ground beside a text field has not done with it.</summary>
    private bool KeepsTyping =>
        stage.Input.Focused is TextField && _under.Count > 0 && _under.TrueForAll(static thing => thing is Element and not Widget);

    private void Click()
    {
        if (_presser is { } presser) Tell(presser, TouchKind.Release);
        _presser = null;
        Tap();
        _pressed.Clear();
    }

    private bool Tap()
    {
        (_brought, Chosen) = (Chosen, null); // whoever is clicked may choose another one
        bool wasTaken = OfferPressed(TouchKind.Click);
        _brought = null;
        return wasTaken;
    }

    private void Drop(ITouchable dragged)
    {
        bool wasTaken = IsSlip(dragged) && Tap();
        Chosen = null;
        _pressed.Clear();
        _under.Remove(dragged); // nothing falls into itself
        wasTaken = wasTaken || Offer(_under, TouchKind.Drop) is not null;
        _dragged = null;
        Tell(dragged, TouchKind.DragEnd, wasTaken: wasTaken);
    }

    /// <summary>Asks on every move again: a list that scrolls up and down leaves the first steps sideways.</summary>
    private void TryDrag()
    {
        if (IsNear(_pressedAt)) return;

        _dragged = Offer(_pressed, TouchKind.DragStart, since: _pressedAt);
        if (_dragged is null) return;
        if (_dragged is Element) Chosen = null;
        _pressed.RemoveRange(_pressed.IndexOf(_dragged), _pressed.Count - _pressed.IndexOf(_dragged));
        if (_presser is { } presser) Tell(presser, TouchKind.Release);
        _presser = null;
    }

    private bool IsNear(Vector2 pixels) => Vector2.Distance(Position, pixels) < DragDistance * stage.Canvases.PixelsPerUnit;

    /// <summary>
    /// A hasty click on a door slips a little, and the ground behind it takes that for a drag. The door is meant all the
    /// same. Not so in a list, where a flick scrolls.
    /// </summary>
    private bool IsSlip(ITouchable dragged) => dragged is not Element && stage.Now - _pressedNow <= SlipSeconds;

    private void LetGoOfTheGone()
    {
        if (Chosen is { } chosen && !IsThere(chosen)) Chosen = null;
        if (_presser is { } presser && !IsThere(presser))
        {
            _presser = null;
            _pressed.Clear();
            Tell(presser, TouchKind.Cancel);
        }
        if (_dragged is { } dragged && !IsThere(dragged))
        {
            _dragged = null;
            Tell(dragged, TouchKind.Cancel);
        }
    }

    /// <summary>Finds what is under the pointer now, and tells who has come under it and who no longer is.</summary>
    private void Look()
    {
        _under.Clear();
        Element? top = stage.Canvases.FindAt(Position);
        _screen = top?.Canvas;
        for (Element? element = top; element is not null; element = element.Parent)
        {
            if (element.IsUsable) _under.Add(element);
        }
        if (top is null && stage.Frame.Shows(Position)) stage.World.FindTouched(stage.World.PointAt(Position), _under);

        // Of the things that stand one behind the other in the world, only the first lights up.
        int felt = top is null ? Math.Min(1, _under.Count) : _under.Count;
        if (_isResting || (_presser is { } presser && !_under.Contains(presser))) felt = 0;
        Hover(felt);
    }

    private void Hover(int felt)
    {
        for (int i = _over.Count - 1; i >= 0; i--)
        {
            ITouchable left = _over[i];
            if (_under.IndexOf(left, 0, felt) >= 0) continue;
            _over.RemoveAt(i);
            Tell(left, TouchKind.Leave);
        }
        for (int i = 0; i < felt; i++)
        {
            if (_over.Contains(_under[i])) continue;
            _over.Add(_under[i]);
            if (_under[i] is Button && stage.Input.Focused is Button) stage.Input.Focused = null; // one at a time is chosen
            Tell(_under[i], TouchKind.Enter);
        }
    }

    private bool OfferPressed(TouchKind kind)
    {
        if (_isHasty && kind == TouchKind.Click) return true; // but she may hold it, and steer

        for (int i = 0; i < _pressed.Count; i++)
        {
            if (!_under.Contains(_pressed[i]) && !HasMovedOn(_pressed[i])) continue;
            // Who is in front is meant: he gets what she has chosen, or is clicked if he has no use for it.
            if ((_brought is not null && Tell(_pressed[i], TouchKind.Drop)) || Tell(_pressed[i], kind)) return true;
        }
        return false;
    }

    /// <summary>Somebody walks, or the view moves with her, while a slow finger still rests where it has met him.</summary>
    private bool HasMovedOn(ITouchable thing) => thing is Component && _screen is null && IsThere(thing) && IsNear(_pressedAt);

    private ITouchable? Offer(List<ITouchable> things, TouchKind kind, Vector2? since = null, float notches = 0)
    {
        for (int i = 0; i < things.Count; i++)
        {
            if (Tell(things[i], kind, since, notches)) return things[i];
        }
        return null;
    }

    private bool Tell(ITouchable thing, TouchKind kind, Vector2? since = null, float notches = 0, bool wasTaken = false)
    {
        // The view may move on under a slow finger: what it has met is meant.
        bool isByTap = kind == TouchKind.Drop && _brought is not null, isTap = isByTap || kind == TouchKind.Click;
        Vector2 point = isTap && thing is not Element ? _pressedPoint : PointFor(thing, Position);
        var touch = new Touch(kind, point)
        {
            Moved = since is { } before ? point - PointFor(thing, before) : Vector2.Zero,
            Carried = Carried,
            IsByTap = isByTap,
            Notches = notches,
            WasTaken = wasTaken,
        };
        try
        {
            return thing.OnTouch(touch);
        }
        catch (Exception error)
        {
            stage.Log.Exception(error, thing);
            return true; // it was meant for this one: nobody behind it shall answer instead
        }
    }

    private Vector2 PointFor(ITouchable thing, Vector2 pixels) =>
        thing is Element element ? element.FromWindow(pixels) : stage.World.PointAt(pixels);

    private static bool IsThere(ITouchable thing) => thing switch
    {
        Element element => element.IsUsable,
        Component component => component.IsRunning,
        _ => true,
    };
}
