namespace minigame;

/// <summary>The light behind what she has made or caught. It turns slowly.</summary>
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
