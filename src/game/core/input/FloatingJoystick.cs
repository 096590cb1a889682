using System.Numerics;

namespace core;

public enum AxisOptions { Both, Horizontal, Vertical }

/// <summary>Virtual joystick for walking. It appears at the finger when a drag begins, and disappears when it ends.</summary>
public sealed class FloatingJoystick : Element
{
    /// <summary>Radius of the ring, in canvas units.</summary>
    public const float Radius = 104;

    // Tangent of 22.5 degrees. With snapping, each of the eight directions then covers an eighth of the circle.
    private const float HalfAnEighth = 0.41421356f;

    private readonly Image _handle;
    private Vector2 _pushed;

    public FloatingJoystick(PictureStore pictures)
    {
        _handle = new Image(pictures.Get("ui/stick-handle")) { Anchor = Anchor.Middle };
        Width = Height = 0; // so that its position is its center
        IsTouchable = IsVisible = false;
        Children = [new Image(pictures.Get("ui/stick")) { Anchor = Anchor.Middle }, _handle];
    }

    /// <summary>Distance of the handle from the center at full push; 1 is the radius of the ring.</summary>
    public float HandleRange { get; init => field = MathF.Abs(value); } = 1;

    /// <summary>Pushes up to this length are ignored, since a resting finger moves a little; 1 is the radius of the ring.</summary>
    public float DeadZone { get; init => field = MathF.Abs(value); } = 0.2f;

    public AxisOptions AxisOptions { get; init; }

    // Whether an axis has only the values -1, 0 and 1.
    public bool SnapX { get; init; }
    public bool SnapY { get; init; }

    public float Horizontal => SnapX ? Snap(_pushed.X, _pushed.Y) : _pushed.X;
    public float Vertical => SnapY ? Snap(_pushed.Y, _pushed.X) : _pushed.Y;

    /// <summary>Direction and strength of the push, y up. Without snapping, its length is at most 1.</summary>
    public Vector2 Direction => new(Horizontal, Vertical);

    /// <param name="pixels">Position of the finger in window pixels.</param>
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

    /// <summary>The sign of the value; 0 if the push is within 22.5 degrees of the other axis.</summary>
    private static float Snap(float value, float across) => MathF.Abs(value) < HalfAnEighth * MathF.Abs(across) ? 0 : MathF.Sign(value);
}
