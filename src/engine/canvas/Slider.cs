using System.Numerics;

namespace engine;

/// <summary>
/// Sets a number by a knob on a track. With a <paramref name="step"/>, the value moves in steps. Without one, it is continuous,
/// and the arrow keys move it by a twentieth of the range.
/// </summary>
public class Slider(UIPicture track, UIPicture filling, UIPicture knob, float min = 0, float max = 1, float step = 0) : Widget
{
    // Scale of the knob while it is hovered or focused.
    private const float ActiveKnobScale = 1.08f;

    private bool _isHovered;

    public Action<float>? Changed { get; set; }

    public float Value
    {
        // Until it is set, the field is 0, which may be below the minimum.
        get => MathF.Max(min, field);
        set
        {
            if (step > 0) value = min + MathF.Round((value - min) / step) * step;
            value = Math.Clamp(value, min, max);
            if (Value == value) return;
            field = value;
            Changed?.Invoke(value);
        }
    }

    private float Fraction => max > min ? (Value - min) / (max - min) : 0;
    private float KnobTravel => Size.X - knob.Size.X;

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave) _isHovered = touch.Kind == TouchKind.Enter;
        if (touch.Kind is not (TouchKind.Press or TouchKind.DragStart or TouchKind.Drag)) return false;
        Value = min + (max - min) * (touch.Point.X - knob.Size.X / 2) / KnobTravel;
        return true;
    }

    protected internal override bool OnKey(Key key)
    {
        if (key is not (Key.Left or Key.Right)) return false;
        float keyStep = step > 0 ? step : (max - min) / 20;
        Value += key == Key.Right ? keyStep : -keyStep;
        return true;
    }

    protected override Vector2 MeasureContent(Vector2 availableSize) => Vector2.Max(track.Size, knob.Size);

    protected override void Paint(in DrawContext context)
    {
        var trackBounds = new Rect(0, (Size.Y - track.Size.Y) / 2, Size.X, track.Size.Y);
        var knobBounds = new Rect(KnobTravel * Fraction, (Size.Y - knob.Size.Y) / 2, knob.Size.X, knob.Size.Y);
        float knobScale = _isHovered || IsFocused ? ActiveKnobScale : 1;
        context.Draw(track, trackBounds);
        context.Draw(filling, trackBounds with { Width = knobBounds.Center.X });
        context.Scaled(knobScale, knobBounds.Center).Draw(knob, knobBounds);
    }
}
