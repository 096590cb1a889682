namespace minigame;

/// <summary>Rays of light that turn slowly behind a catch or a finished item.</summary>
public sealed class LightRays(PictureStore pictures, float x, float y, float scale = 1)
    : Prop(pictures.Get("minigames/ui/burst"), x, y, scale)
{
    private const double DegreesPerSecond = 10;

    protected override void Paint(in DrawContext context)
    {
        Angle = (float)(context.Now * DegreesPerSecond % 360);
        base.Paint(context);
    }
}
