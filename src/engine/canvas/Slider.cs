using System.Numerics;

namespace engine;

/// <summary>
/// Sets a number by a knob on a track. With a <paramref name="step"/> only its multiples can be set; without one the
/// arrows still move by a twentieth.
/// </summary>
public class Slider(float from = 0, float to = 1, float step = 0) : Widget
{
    public required Piece Track { get; init; }
    public required Piece Filling { get; init; }
    public required Piece Knob { get; init; }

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

    private float Share => to > from ? (Value - from) / (to - from) : 0;
    private float Way => Size.X - Knob.Size.X;

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is not (TouchKind.Press or TouchKind.DragStart or TouchKind.Drag)) return false;
        Value = from + (to - from) * (touch.Point.X - Knob.Size.X / 2) / Way;
        return true;
    }

    protected internal override bool OnKey(Key key)
    {
        if (key is not (engine.Key.Left or engine.Key.Right)) return false;
        float stride = step > 0 ? step : (to - from) / 20;
        Value += key == engine.Key.Right ? stride : -stride;
        return true;
    }

    protected override Vector2 MeasureContent(Vector2 room) => Vector2.Max(Track.Size, Knob.Size);

    protected override void Paint(in Brush brush)
    {
        var track = new Rect(0, (Size.Y - Track.Size.Y) / 2, Size.X, Track.Size.Y);
        float knob = Way * Share;
        brush.Draw(Track, track);
        brush.Draw(Filling, track with { Width = knob + Knob.Size.X / 2 });
        brush.Draw(Knob, new Rect(knob, (Size.Y - Knob.Size.Y) / 2, Knob.Size.X, Knob.Size.Y));
    }
}
