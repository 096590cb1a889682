namespace minigame;

/// <summary>Picture of a person who blinks now and then.</summary>
internal sealed class BlinkingProp(float x, float y, float scale) : Prop(null, x, y, scale)
{
    private const double BlinkSeconds = 0.12;

    // Two periods that overlap, so that the blinking isn't regular.
    private const double ShortIntervalSeconds = 3.7, LongIntervalSeconds = 8.3;

    /// <summary>Drawn over the picture while the eyes are shut.</summary>
    public UIPicture? ShutEyes { get; set; }

    protected override void Paint(in DrawContext context)
    {
        base.Paint(context);
        if (context.Now % ShortIntervalSeconds < BlinkSeconds || context.Now % LongIntervalSeconds < BlinkSeconds) Draw(context, ShutEyes);
    }
}
