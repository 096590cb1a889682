using System.Numerics;

namespace engine;

/// <summary>A part of a figure: an arm, with the sleeve over it. It turns about the middle of its lowest picture.</summary>
public sealed class Limb(params Picture[] pictures)
{
    /// <summary>Lowest first, all cut from drawings with the same 0,0.</summary>
    public Picture[] Pictures { get; set; } = pictures;

    /// <summary>Where its middle is, in world units from the figure's foot.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Angle { get; set; }

    /// <summary>Turned to the other side where it is: a head that looks back.</summary>
    public bool IsMirrored { get; set; }

    /// <summary>Moves a point of its pictures to where it is on the figure, in drawing units.</summary>
    internal Matrix3x2 Pose =>
        Matrix3x2.CreateTranslation(-Pictures[0].Bounds.Middle)
        * Matrix3x2.CreateScale(IsMirrored ? -1 : 1, 1)
        * Matrix3x2.CreateRotation(-Angle * (MathF.PI / 180)) // a drawing's y runs down, which turns it the other way round
        * Matrix3x2.CreateTranslation(Position.X * Thing.DrawingUnits, -Position.Y * Thing.DrawingUnits);
}
