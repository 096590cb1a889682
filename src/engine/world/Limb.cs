using System.Numerics;

namespace engine;

/// <summary>A part of a figure: an arm, with the sleeve over it. It turns about the middle of its pictures.</summary>
public sealed class Limb(params Picture[] pictures)
{
    /// <summary>Lowest first.</summary>
    public Picture[] Pictures { get; set; } = pictures;

    /// <summary>Where its middle is, in world units from the figure's foot.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Angle { get; set; }

    /// <summary>Moves a point of the picture to where it is on the figure, in drawing units.</summary>
    internal Matrix3x2 Pose(Picture picture) =>
        Matrix3x2.CreateTranslation(-picture.Bounds.Middle)
        * Matrix3x2.CreateRotation(-Angle * (MathF.PI / 180)) // a drawing's y runs down, which turns it the other way round
        * Matrix3x2.CreateTranslation(Position.X * Thing.DrawingUnits, -Position.Y * Thing.DrawingUnits);
}
