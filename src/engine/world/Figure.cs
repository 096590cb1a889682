using System.Numerics;

namespace engine;

/// <summary>A person or an animal: drawn from several pictures, but sorted as one object.</summary>
public sealed class Figure : WorldDrawable
{
    // Resolution relative to the window. Limbs that turn and breathe never lie on whole pixels, and would be blurred at 1.
    private const float RelativeResolution = 2;

    // Largest distance of anything on a figure from its foot, in drawing units.
    private const float Reach = 130;

    /// <summary>From back to front.</summary>
    public List<Limb> Limbs { get; } = [];

    /// <summary>
    /// Whether a limb could show this picture now without a gap. If not, its pixels are requested. Always true off-screen.
    /// </summary>
    public bool CanShow(Picture picture)
    {
        View view = Stage.World.View;
        Matrix3x2 toPixels = ToPixels(view);
        float pixelsPerUnit = new Vector2(toPixels.M11, toPixels.M12).Length();
        return !view.IsNear(toPixels.Translation, Reach * pixelsPerUnit)
            || picture.PixelsAt(pixelsPerUnit * RelativeResolution) is not null;
    }

    internal override void Draw(DrawList list, in View view)
    {
        Matrix3x2 toPixels = ToPixels(view);
        Color tint = Tint * Stage.World.TintOf(this);
        foreach (Limb limb in Limbs)
        {
            Matrix3x2 pose = limb.Transform * toPixels;
            foreach (Picture picture in limb.Pictures) DrawPicture(picture, list, view, pose, tint, RelativeResolution);
        }
    }
}
