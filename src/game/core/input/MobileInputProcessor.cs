using System.Numerics;
using userInterface;

namespace core;

/// <summary>
/// Gesture recognition for the game world, by mouse, keyboard and touch on all platforms. It receives each touch that no object
/// in the world has handled, and reports a tap, a hold or a direction to the <see cref="InputService"/>.
/// </summary>
internal sealed class MobileInputProcessor(InputService input, float tapSeconds, float holdSeconds) : Component, ITouchable
{
    private FloatingJoystick _stick = null!;
    private Vector2? _pressedPoint;
    private double _pressedAt;
    private bool _isHolding;

    private double SecondsPressed => Stage.Now - _pressedAt;

    private Vector2 KeyDirection => new(Held(Key.Right, Key.D) - Held(Key.Left, Key.A), Held(Key.Up, Key.W) - Held(Key.Down, Key.S));

    public bool OnTouch(in Touch touch)
    {
        switch (touch.Kind)
        {
            case TouchKind.Press:
                (_pressedPoint, _pressedAt, _isHolding) = (touch.Point, Stage.Now, false);
                return true;
            case TouchKind.Release:
                TellHold(); // the hold time may have passed since the last update
                _pressedPoint = null;
                return true;
            case TouchKind.DragStart or TouchKind.Drag:
                _stick.Push(Stage.Input.Pointer);
                return true;
            case TouchKind.Click or TouchKind.DragEnd:
                _stick.ForceReset();
                bool isTap = touch.Kind == TouchKind.Click ? !_isHolding : SecondsPressed <= tapSeconds && !touch.WasDropAccepted;
                if (isTap) Tap(touch.Point);
                return true;
            default:
                return false;
        }
    }

    protected override void OnCreate()
    {
        _stick = new FloatingJoystick(Stage.Pictures);
        Object.Add(new Canvas { Order = CanvasOrders.Stick, TakesFocus = false, Children = [_stick] });
        var everywhere = new Shape.Box(float.PositiveInfinity, float.PositiveInfinity);
        Object.Add(new Sprite { Layer = Layer.Ground, Order = int.MinValue, TouchShape = everywhere });
    }

    protected override void OnEnable() => Stage.Input.KeyPressed += Strike;

    protected override void OnUpdate()
    {
        TellHold();
        input.IsWalkingByKeyboard = Stage.Input.IsKeyboardActive && (input.IsWalkingByKeyboard || KeyDirection != Vector2.Zero);
        Vector2 way = _stick.Direction == Vector2.Zero && !Stage.Canvases.TakeFocus ? KeyDirection : _stick.Direction;
        input.SetMoveDirection(way == Vector2.Zero ? way : Vector2.Normalize(way));
    }

    protected override void OnDisable()
    {
        Stage.Input.KeyPressed -= Strike;
        _pressedPoint = null;
        _stick.ForceReset();
    }

    private void Strike(Key key)
    {
        if (key is KeyBindings.Act) input.RaiseAction();
    }

    /// <summary>Reports a hold, once per press.</summary>
    private void TellHold()
    {
        if (SecondsPressed <= holdSeconds || _pressedPoint is not { } point) return;

        _pressedPoint = null;
        _isHolding = input.RaiseHold(point);
    }

    private void Tap(Vector2 point)
    {
        input.RaiseTap(point);
        SceneObject marker = Stage.Persistent.Add("Tap marker");
        marker.Position = new Vector3(point, 0);
        marker.Add(new PointerNotif());
    }

    private float Held(Key arrow, Key letter) => Stage.Input.IsDown(arrow) || Stage.Input.IsDown(letter) ? 1 : 0;
}
