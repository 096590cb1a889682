using System.Numerics;

namespace engine;

/// <summary>Something that is put together from several pictures, but stands in the world as one: a person, an animal.</summary>
public sealed class Figure : Thing
{
    // Limbs that turn and breathe never lie on whole pixels. Made of twice as many, they look sharp all the same.
    private const float Density = 2;

    /// <summary>Lowest first: what is in front comes last.</summary>
    public List<Limb> Limbs { get; } = [];

    internal override void Draw(DrawList list, in View view)
    {
        Matrix3x2 toPixels = ToPixels(view);
        Color tint = Tint * Stage.World.TintOf(this);
        foreach (Limb limb in Limbs)
        {
            foreach (Picture picture in limb.Pictures) Draw(picture, list, view, limb.Pose(picture) * toPixels, tint, Density);
        }
    }
}
