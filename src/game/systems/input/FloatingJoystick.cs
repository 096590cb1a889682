using System.Numerics;

namespace core;

public enum AxisOptions { Both, Horizontal, Vertical }

/// <summary>The stick that steers her. It appears under the finger that drags, and is gone when that lets go.</summary>
public sealed class FloatingJoystick : Element
{
    /// <summary>Of its ring.</summary>
    public const float Radius = 104;

    // Of the eight ways that a snapping stick knows, each has an eighth of the circle: the tangent of 22.5 degrees.
    private const float HalfAnEighth = 0.41421356f;

    private readonly Image _handle;
    private Vector2 _pushed;

    public FloatingJoystick(PictureStore pictures)
    {
        _handle = new Image(pictures.Get("ui/stick-handle")) { Anchor = Anchor.Middle };
        Width = Height = 0; // so its middle is where it stands
        IsTouchable = IsVisible = false;
        Children = [new Image(pictures.Get("ui/stick")) { Anchor = Anchor.Middle }, _handle];
    }

    /// <summary>How far the knob follows the finger: 1 is up to the ring.</summary>
    public float HandleRange { get; init => field = MathF.Abs(value); } = 1;

    /// <summary>Up to here a push is none: a finger that rests is never quite still.</summary>
    public float DeadZone { get; init => field = MathF.Abs(value); } = 0.2f;

    /// <summary>Which ways it can be pushed.</summary>
    public AxisOptions AxisOptions { get; init; }

    // Whether it knows only all, nothing and the opposite of all along an axis.
    public bool SnapX { get; init; }
    public bool SnapY { get; init; }

    public float Horizontal => SnapX ? Snap(_pushed.X, _pushed.Y) : _pushed.X;
    public float Vertical => SnapY ? Snap(_pushed.Y, _pushed.X) : _pushed.Y;

    /// <summary>Where it is pushed, y up: 1 long at its rim, nothing within its dead zone.</summary>
    public Vector2 Direction => new(Horizontal, Vertical);

    /// <param name="pixels">Where the finger is now.</param>
    public void Push(Vector2 pixels)
    {
        if (!IsVisible) Shift += FromWindow(pixels);
        IsVisible = true;

        Vector2 way = FromWindow(pixels) / Radius;
        if (AxisOptions == AxisOptions.Horizontal) way.Y = 0;
        if (AxisOptions == AxisOptions.Vertical) way.X = 0;
        float length = way.Length();
        if (length <= DeadZone) way = Vector2.Zero;
        else if (length > 1) way /= length;
        _handle.Shift = way * Radius * HandleRange;
        _pushed = way with { Y = -way.Y };
    }

    public void ForceReset()
    {
        IsVisible = false;
        _pushed = Vector2.Zero;
    }

    /// <summary>Whatever points nearly along the other axis is nothing on this one.</summary>
    private static float Snap(float value, float across) => MathF.Abs(value) < HalfAnEighth * MathF.Abs(across) ? 0 : MathF.Sign(value);
}
