using System.Numerics;
using userInterface;

namespace core;

/// <summary>
/// Gesture recognition for the game world, by mouse, keyboard and touch on all platforms. It receives each touch that no object
/// in the world has handled, and reports a tap, a hold or a direction to the <see cref="InputService"/>.
/// </summary>
internal sealed class MobileInputProcessor(InputService input, float tapSeconds, float holdSeconds) : Component, ITouchable
{
    private FloatingJoystick _joystick = null!;
    private Vector2? _pressedPoint; // null after the release, and as soon as a hold was reported
    private double _pressTime;
    private bool _wasHoldHandled; // a hold that no listener has handled still counts as a tap

    private double SecondsPressed => Stage.Now - _pressTime;

    private Vector2 KeyDirection =>
        new(KeyValue(Key.Right, Key.D) - KeyValue(Key.Left, Key.A), KeyValue(Key.Up, Key.W) - KeyValue(Key.Down, Key.S));

    public bool OnTouch(in Touch touch)
    {
        switch (touch.Kind)
        {
            case TouchKind.Press:
                _pressedPoint = touch.Point;
                _pressTime = Stage.Now;
                _wasHoldHandled = false;
                return true;
            case TouchKind.Release:
                ReportHoldIfDue(); // the hold time may have passed since the last update
                _pressedPoint = null;
                return true;
            case TouchKind.DragStart or TouchKind.Drag:
                _joystick.Push(Stage.Input.Pointer);
                return true;
            case TouchKind.Click or TouchKind.DragEnd:
                _joystick.ForceReset();
                // A short drag is the tap of an unsteady hand.
                bool isShortDrag = touch.Kind == TouchKind.DragEnd && SecondsPressed <= tapSeconds && !touch.WasDropAccepted;
                if (isShortDrag || (touch.Kind == TouchKind.Click && !_wasHoldHandled)) Tap(touch.Point);
                return true;
            default:
                return false;
        }
    }

    protected override void OnCreate()
    {
        _joystick = new FloatingJoystick(Stage.Pictures);
        Object.Add(new Canvas { Order = CanvasOrders.Joystick, TakesFocus = false, Children = [_joystick] });
        // An invisible sprite below all others receives the touches that hit nothing else.
        var everywhere = new Shape.Box(float.PositiveInfinity, float.PositiveInfinity);
        Object.Add(new Sprite { Layer = Layer.Ground, Order = int.MinValue, TouchShape = everywhere });
    }

    protected override void OnEnable() => Stage.Input.KeyPressed += OnKeyPressed;

    protected override void OnUpdate()
    {
        ReportHoldIfDue();
        input.IsWalkingByKeyboard = Stage.Input.IsKeyboardActive && (input.IsWalkingByKeyboard || KeyDirection != Vector2.Zero);
        Vector2 direction = _joystick.Direction == Vector2.Zero && !Stage.Canvases.HasOpenScreen ? KeyDirection : _joystick.Direction;
        input.SetMoveDirection(direction == Vector2.Zero ? direction : Vector2.Normalize(direction));
    }

    protected override void OnDisable()
    {
        Stage.Input.KeyPressed -= OnKeyPressed;
        _pressedPoint = null;
        _joystick.ForceReset();
    }

    private void OnKeyPressed(Key key)
    {
        if (key is KeyBindings.InteractKey) input.RaiseAction();
    }

    /// <summary>Reports a hold as soon as the pointer has been down for long enough, once per press.</summary>
    private void ReportHoldIfDue()
    {
        if (SecondsPressed <= holdSeconds || _pressedPoint is not { } point) return;

        _pressedPoint = null;
        _wasHoldHandled = input.RaiseHold(point);
    }

    private void Tap(Vector2 point)
    {
        input.RaiseTap(point);
        SceneObject marker = Stage.Persistent.Add("Tap marker");
        marker.Position = new Vector3(point, 0);
        marker.Add(new PointerNotif());
    }

    private float KeyValue(Key arrowKey, Key letterKey) =>
        Stage.Input.IsHeldInWorld(arrowKey) || Stage.Input.IsHeldInWorld(letterKey) ? 1 : 0;
}
