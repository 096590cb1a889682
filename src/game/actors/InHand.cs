using System.Numerics;

namespace actor;

/// <summary>Where somebody has what he holds. It floats beside him: nobody needs hands for it.</summary>
public static class InHand
{
    // Nobody holds more than that, in drawing units.
    private const float Largest = 40;

    /// <summary>The middle of the thing, from his feet: aside, a little before him, and so high.</summary>
    public static Vector3 Place { get; } = new(1.05f, -0.02f, 1.5f);

    /// <summary>How large it is there.</summary>
    public static float ScaleOf(Picture thing, float usual = 1) =>
        MathF.Min(usual, Largest / MathF.Max(thing.Bounds.Width, thing.Bounds.Height));
}
