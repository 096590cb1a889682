namespace minigame;

/// <summary>Picture of a person who blinks now and then.</summary>
internal sealed class BlinkingProp(float x, float y, float scale) : Prop(null, x, y, scale)
{
    private const double ShutSeconds = 0.12;

    // Two periods that overlap, so that the blinking isn't regular.
    private const double OftenSeconds = 3.7, SeldomSeconds = 8.3;

    /// <summary>Drawn over the picture while the eyes are shut.</summary>
    public Piece? ShutEyes { get; set; }

    protected override void Paint(in Brush brush)
    {
        base.Paint(brush);
        if (brush.Now % OftenSeconds < ShutSeconds || brush.Now % SeldomSeconds < ShutSeconds) Draw(brush, ShutEyes);
    }
}
