using System.Numerics;
using time;

namespace environment;

/// <summary>
/// Defines lights for all objects with certain pictures: lamps at night, or sunlight during the day. Lengths are in drawing units
/// from the foot of the object, y up.
/// </summary>
public sealed class ObjectLight
{
    /// <summary>Pictures of the objects that get these lights.</summary>
    public required Picture[] pictures { get; init; }

    /// <summary>Colour of the object itself over the day, such as a patch of sunlight on the floor. Clouds hide it.</summary>
    public Gradient? tint { get; init; }

    /// <summary>Colour of the lamps over the day. Transparent while they are off.</summary>
    public Gradient? hours { get; init; }

    /// <summary>Picture laid over the object while its lamps are on, such as lit windows.</summary>
    public Picture? lit { get; init; }

    /// <summary>
    /// Picture laid over the object while it rains, such as the view through a window. <see cref="outside"/> is its colour over
    /// the day.
    /// </summary>
    public Picture? rainy { get; init; }
    public Gradient? outside { get; init; }
    public Lamp[] lamps { get; init; } = [];

    /// <summary>A light in the shape of an ellipse. The reach is its horizontal and vertical radius.</summary>
    public sealed class Lamp
    {
        public required Vector2 at { get; init; }
        public required Vector2 reach { get; init; }
        public required Color color { get; init; }
    }
}
