namespace minigame;

/// <summary>Rays of light that turn slowly behind a catch or a finished item.</summary>
public sealed class Burst(PictureStore pictures, float x, float y, float scale = 1)
    : Prop(pictures.Get("minigames/ui/burst"), x, y, scale)
{
    private const double DegreesInSecond = 10;

    protected override void Paint(in Brush brush)
    {
        Angle = (float)(brush.Now * DegreesInSecond % 360);
        base.Paint(brush);
    }
}
