using System.Numerics;

namespace engine;

/// <summary>Shows how full something is. It runs to a new value.</summary>
public class Bar(Piece track, Piece filling) : Element
{
    private Glide _shown;

    public Piece Filling { get; set; } = filling;

    /// <summary>Free around the filling, inside of the track.</summary>
    public Edges Rim { get; set; }

    /// <summary>The filling is never narrower, or its round ends would not fit.</summary>
    public float LeastLength { get; set; }
    public float RunSeconds { get; set; } = 0.3f;

    /// <summary>From 0, empty, to 1, full.</summary>
    public float Value
    {
        get => _shown.Goal;
        set => _shown.Run(Math.Clamp(value, 0, 1), Canvas is null ? 0 : RunSeconds, Canvas?.Stage.Now ?? 0);
    }

    protected override Vector2 MeasureContent(Vector2 room) => Vector2.Max(base.MeasureContent(room), track.Size - Padding.Size);

    protected override void Paint(in Brush brush)
    {
        brush.Draw(track, new Rect(default, Size));
        float value = _shown.At(brush.Now);
        Vector2 room = Size - Rim.Size;
        if (value > 0) brush.Draw(Filling, new Rect(Rim.Corner, room with { X = MathF.Max(LeastLength, room.X * value) }));
    }
}
