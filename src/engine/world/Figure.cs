using System.Numerics;

namespace engine;

/// <summary>Something that is put together from several pictures, but stands in the world as one: a person, an animal.</summary>
public sealed class Figure : Thing
{
    // Limbs that turn and breathe never lie on whole pixels. Made of twice as many, they look sharp all the same.
    private const float Density = 2;

    // Drawing units from its foot: nothing that it shows reaches further.
    private const float Reach = 130;

    /// <summary>Lowest first: what is in front comes last.</summary>
    public List<Limb> Limbs { get; } = [];

    /// <summary>
    /// Whether a picture would be there at once if it were part of a limb now. If not, its pixels are on their way. Out of sight
    /// it needs none.
    /// </summary>
    public bool CanShow(Picture picture)
    {
        View view = Stage.World.View;
        Matrix3x2 toPixels = ToPixels(view);
        float pixelsPerUnit = new Vector2(toPixels.M11, toPixels.M12).Length();
        return !view.IsNear(toPixels.Translation, Reach * pixelsPerUnit) || picture.At(pixelsPerUnit * Density) is not null;
    }

    internal override void Draw(DrawList list, in View view)
    {
        Matrix3x2 toPixels = ToPixels(view);
        Color tint = Tint * Stage.World.TintOf(this);
        foreach (Limb limb in Limbs)
        {
            Matrix3x2 pose = limb.Pose * toPixels;
            foreach (Picture picture in limb.Pictures) Draw(picture, list, view, pose, tint, Density);
        }
    }
}
