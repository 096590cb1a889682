using System.Numerics;

namespace engine;

/// <summary>Progress bar. Changes of its value are animated.</summary>
public class Bar(UIPicture track, UIPicture filling) : Element
{
    private AnimatedValue _shown;

    public UIPicture Filling { get; set; } = filling;

    /// <summary>Space around the filling, inside the track.</summary>
    public Edges Rim { get; set; }

    /// <summary>Smallest width of the filling, so that its round ends fit.</summary>
    public float LeastLength { get; set; }
    public float RunSeconds { get; set; } = 0.3f;

    /// <summary>From 0 (empty) to 1 (full).</summary>
    public float Value
    {
        get => _shown.Goal;
        set => _shown.Run(Math.Clamp(value, 0, 1), Canvas is null ? 0 : RunSeconds, Canvas?.Stage.Now ?? 0);
    }

    protected override Vector2 MeasureContent(Vector2 room) => Vector2.Max(base.MeasureContent(room), track.Size - Padding.Size);

    protected override void Paint(in DrawContext context)
    {
        context.Draw(track, new Rect(default, Size));
        float value = _shown.At(context.Now);
        Vector2 room = Size - Rim.Size;
        if (value > 0) context.Draw(Filling, new Rect(Rim.Corner, room with { X = MathF.Max(LeastLength, room.X * value) }));
    }
}
