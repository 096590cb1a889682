using System.Numerics;
using time;

namespace environment;

/// <summary>
/// What the light does with a thing, wherever one like it stands: what shines on it by night, how the sun comes and goes
/// by day. Lengths are in drawing units about its foot, up is positive.
/// </summary>
public sealed class ThingLight
{
    /// <summary>The pictures of such things.</summary>
    public required Picture[] pictures { get; init; }

    /// <summary>The colour of the thing itself over the day: the sun on the floor comes and goes. Clouds hide it.</summary>
    public Gradient? tint { get; init; }

    /// <summary>When its lamps are on.</summary>
    public Gradient? hours { get; init; }

    /// <summary>Laid over it while its lamps are on: lit windows, glowing bulbs.</summary>
    public Picture? lit { get; init; }

    /// <summary>Laid over it while it rains: what one sees through a window. Its light is that of <see cref="outside"/>.</summary>
    public Picture? rainy { get; init; }
    public Gradient? outside { get; init; }
    public Lamp[] lamps { get; init; } = [];

    /// <summary>Lights up an ellipse that reaches this far from its middle to each side, and up and down.</summary>
    public sealed class Lamp
    {
        public required Vector2 at { get; init; }
        public required Vector2 reach { get; init; }
        public required Color color { get; init; }
    }
}
