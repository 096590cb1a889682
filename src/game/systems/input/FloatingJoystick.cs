using System.Numerics;

namespace core;

/// <summary>The stick that steers her. It appears under the finger that drags, and is gone when that lets go.</summary>
internal sealed class FloatingJoystick : Element
{
    private const float Radius = 104;

    // A finger that rests is never quite still.
    private const float DeadZone = 0.2f;

    private readonly Image _handle;

    public FloatingJoystick(PictureStore pictures)
    {
        _handle = new Image(pictures.Get("ui/stick-handle")) { Anchor = Anchor.Middle };
        Width = Height = 0; // so its middle is where it stands
        IsTouchable = IsVisible = false;
        Children = [new Image(pictures.Get("ui/stick")) { Anchor = Anchor.Middle }, _handle];
    }

    /// <summary>Where it is pushed, y up: 1 long at its rim, nothing within its dead zone.</summary>
    public Vector2 Direction { get; private set; }

    /// <param name="pixels">Where the finger is now.</param>
    public void Push(Vector2 pixels)
    {
        if (!IsVisible) Shift += FromWindow(pixels);
        IsVisible = true;

        Vector2 way = FromWindow(pixels) / Radius;
        float length = way.Length();
        if (length <= DeadZone) way = Vector2.Zero;
        else if (length > 1) way /= length;
        _handle.Shift = way * Radius;
        Direction = way with { Y = -way.Y };
    }

    public void ForceReset()
    {
        IsVisible = false;
        Direction = Vector2.Zero;
    }
}
