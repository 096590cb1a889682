using System.Numerics;

namespace engine;

/// <summary>
/// Sets a number by a knob on a track. With a <paramref name="step"/>, the value moves in steps. Without one, it is continuous,
/// and the arrow keys move it by a twentieth of the range.
/// </summary>
public class Slider(UIPicture track, UIPicture filling, UIPicture knob, float from = 0, float to = 1, float step = 0) : Widget
{
    // Scale of the knob while it is hovered or focused.
    private const float TouchedScale = 1.08f;

    private bool _isHovered;

    public Action<float>? Changed { get; set; }

    public float Value
    {
        get => MathF.Max(from, field);
        set
        {
            if (step > 0) value = from + MathF.Round((value - from) / step) * step;
            value = Math.Clamp(value, from, to);
            if (Value == value) return;
            field = value;
            Changed?.Invoke(value);
        }
    }

    private float Fraction => to > from ? (Value - from) / (to - from) : 0;
    private float KnobTravel => Size.X - knob.Size.X;

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave) _isHovered = touch.Kind == TouchKind.Enter;
        if (touch.Kind is not (TouchKind.Press or TouchKind.DragStart or TouchKind.Drag)) return false;
        Value = from + (to - from) * (touch.Point.X - knob.Size.X / 2) / KnobTravel;
        return true;
    }

    protected internal override bool OnKey(Key key)
    {
        if (key is not (Key.Left or Key.Right)) return false;
        float stride = step > 0 ? step : (to - from) / 20;
        Value += key == Key.Right ? stride : -stride;
        return true;
    }

    protected override Vector2 MeasureContent(Vector2 room) => Vector2.Max(track.Size, knob.Size);

    protected override void Paint(in DrawContext context)
    {
        var trackPlace = new Rect(0, (Size.Y - track.Size.Y) / 2, Size.X, track.Size.Y);
        float x = KnobTravel * Fraction;
        context.Draw(track, trackPlace);
        context.Draw(filling, trackPlace with { Width = x + knob.Size.X / 2 });
        DrawContext near = context.Scaled(_isHovered || IsFocused ? TouchedScale : 1, new Vector2(x + knob.Size.X / 2, Size.Y / 2));
        near.Draw(knob, new Rect(x, (Size.Y - knob.Size.Y) / 2, knob.Size.X, knob.Size.Y));
    }
}
