using System.Numerics;

namespace actor;

/// <summary>Position and scale of a held item, which floats beside the character or hangs from his hand.</summary>
public static class HeldItemPosition
{
    // Largest width and height of a held item, in drawing units.
    private const float MaxSize = 40;

    // Distance from the upper end of a hanging item to the hand, in world units.
    private const float GripOffset = 0.15f;

    /// <summary>Center of a floating item relative to the character's feet: sideways, depth and height.</summary>
    public static Vector3 Floating { get; } = new(1.05f, -0.02f, 1.5f);

    /// <summary>
    /// Center of an item of this height that hangs from the hand and swings with it. An item that is too long stands on the ground.
    /// </summary>
    public static Vector3 HangingFrom(Vector2 hand, float itemHeight) =>
        new(hand.X, Floating.Y, MathF.Max(hand.Y + GripOffset - itemHeight / 2, itemHeight / 2));

    /// <summary>Scale of the held item's picture.</summary>
    public static float ScaleOf(Picture picture, float defaultScale = 1) =>
        MathF.Min(defaultScale, MaxSize / MathF.Max(picture.Bounds.Width, picture.Bounds.Height));
}
