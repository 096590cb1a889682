using System.Numerics;

namespace actor;

/// <summary>Where somebody has what he holds. It floats beside him, or hangs down from his hand.</summary>
public static class InHand
{
    // Nobody holds more than that, in drawing units.
    private const float Largest = 40;

    // So far below its upper end he has what hangs down.
    private const float Grip = 0.15f;

    /// <summary>The middle of the thing, from his feet: aside, a little before him, and so high.</summary>
    public static Vector3 Place { get; } = new(1.05f, -0.02f, 1.5f);

    /// <summary>
    /// The same for a thing that hangs down from this hand, and swings with it as he walks. What is too long for that stands on the
    /// ground.
    /// </summary>
    public static Vector3 Below(Vector2 hand, float height) =>
        new(hand.X, Place.Y, MathF.Max(hand.Y + Grip - height / 2, height / 2));

    /// <summary>How large it is there.</summary>
    public static float ScaleOf(Picture thing, float usual = 1) =>
        MathF.Min(usual, Largest / MathF.Max(thing.Bounds.Width, thing.Bounds.Height));
}
