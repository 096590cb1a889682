using System.Numerics;

namespace engine;

/// <summary>Progress bar. Changes of its value are animated.</summary>
public class Bar(UIPicture track, UIPicture filling) : Element
{
    private AnimatedValue _animatedValue;

    public UIPicture Filling { get; set; } = filling;

    /// <summary>Space around the filling, inside the track.</summary>
    public Edges FillingMargin { get; set; }

    /// <summary>Smallest width of the filling, so that its round ends fit.</summary>
    public float MinFillingLength { get; set; }
    public float AnimationSeconds { get; set; } = 0.3f;

    /// <summary>From 0 (empty) to 1 (full).</summary>
    public float Value
    {
        get => _animatedValue.Target;
        set => _animatedValue.AnimateTo(Math.Clamp(value, 0, 1), Canvas is null ? 0 : AnimationSeconds, Canvas?.Stage.Now ?? 0);
    }

    protected override Vector2 MeasureContent(Vector2 availableSize) =>
        Vector2.Max(base.MeasureContent(availableSize), track.Size - Padding.Size);

    protected override void Paint(in DrawContext context)
    {
        context.Draw(track, new Rect(default, Size));
        float value = _animatedValue.At(context.Now);
        if (value <= 0) return;

        Vector2 fillingSize = Size - FillingMargin.Size;
        fillingSize.X = MathF.Max(MinFillingLength, fillingSize.X * value);
        context.Draw(Filling, new Rect(FillingMargin.TopLeft, fillingSize));
    }
}
