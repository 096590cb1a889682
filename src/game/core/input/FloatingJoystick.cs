using System.Numerics;

namespace core;

/// <summary>Axes along which a joystick can be pushed.</summary>
public enum AxisOptions { Both, Horizontal, Vertical }

/// <summary>Virtual joystick for walking. It appears at the finger when a drag begins, and disappears when it ends.</summary>
public sealed class FloatingJoystick : Element
{
    /// <summary>Radius of the ring, in canvas units.</summary>
    public const float Radius = 104;

    // Tangent of 22.5 degrees. With snapping, each of the eight directions then covers an eighth of the circle.
    private const float SnapTangent = 0.41421356f;

    private readonly Image _handle;
    private Vector2 _push;

    public FloatingJoystick(PictureStore pictures)
    {
        _handle = new Image(pictures.Get("ui/stick-handle")) { Name = "handle", Anchor = Anchor.Center };
        Width = Height = 0; // so that its position is its centre
        IsTouchable = IsVisible = false;
        Children = [new Image(pictures.Get("ui/stick")) { Anchor = Anchor.Center }, _handle];
    }

    /// <summary>Distance of the handle from the centre at full push; 1 is the radius of the ring.</summary>
    public float HandleRange { get; init => field = MathF.Abs(value); } = 1;

    /// <summary>Pushes up to this length are ignored, since a resting finger moves a little; 1 is the radius of the ring.</summary>
    public float DeadZone { get; init => field = MathF.Abs(value); } = 0.2f;

    public AxisOptions AxisOptions { get; init; }

    // With snapping, an axis has only the values -1, 0 and 1.
    public bool SnapX { get; init; }
    public bool SnapY { get; init; }

    public float Horizontal => SnapX ? Snap(_push.X, _push.Y) : _push.X;
    public float Vertical => SnapY ? Snap(_push.Y, _push.X) : _push.Y;

    /// <summary>Direction and strength of the push, y up. Without snapping, its length is at most 1.</summary>
    public Vector2 Direction => new(Horizontal, Vertical);

    /// <param name="pixels">Position of the finger in window pixels.</param>
    public void Push(Vector2 pixels)
    {
        if (!IsVisible) Shift += FromWindow(pixels);
        IsVisible = true;

        Vector2 push = FromWindow(pixels) / Radius;
        if (AxisOptions == AxisOptions.Horizontal) push.Y = 0;
        if (AxisOptions == AxisOptions.Vertical) push.X = 0;
        float length = push.Length();
        if (length <= DeadZone) push = Vector2.Zero;
        else if (length > 1) push /= length;
        _handle.Shift = push * Radius * HandleRange;
        _push = push with { Y = -push.Y };
    }

    /// <summary>Hides the joystick, and ends the push.</summary>
    public void ForceReset()
    {
        IsVisible = false;
        _push = Vector2.Zero;
    }

    /// <summary>The sign of the value; 0 if the push is within 22.5 degrees of the other axis.</summary>
    private static float Snap(float value, float otherAxis) =>
        MathF.Abs(value) < SnapTangent * MathF.Abs(otherAxis) ? 0 : MathF.Sign(value);
}
