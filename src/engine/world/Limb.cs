using System.Numerics;

namespace engine;

/// <summary>One part of a figure, such as an arm with its sleeve. Rotates about the centre of its first picture.</summary>
public sealed class Limb(params Picture[] pictures)
{
    /// <summary>From back to front. All are cut from drawings with the same origin.</summary>
    public Picture[] Pictures { get; set; } = pictures;

    /// <summary>Centre of the limb, in world units from the figure's foot.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Angle { get; set; }

    /// <summary>Whether the limb is mirrored in place, such as a head that looks back.</summary>
    public bool IsMirrored { get; set; }

    /// <summary>Transforms a point of the pictures to its position on the figure, in drawing units.</summary>
    internal Matrix3x2 Transform =>
        Matrix3x2.CreateTranslation(-Pictures[0].Bounds.Center)
        * Matrix3x2.CreateScale(IsMirrored ? -1 : 1, 1)
        * Matrix3x2.CreateRotation(-Angle * (MathF.PI / 180)) // y runs down in drawings
        * Matrix3x2.CreateTranslation(Position.X * WorldDrawable.DrawingUnits, -Position.Y * WorldDrawable.DrawingUnits);
}
