using System.Numerics;
using pawn;

namespace actor;

/// <summary>Side to which a figure looks.</summary>
public enum FaceDirection { Left, Right }

/// <summary>Calculates with facing directions.</summary>
public static class Facings
{
    /// <summary>
    /// Returns a direction, not a bool: the one in which a figure at <paramref name="from"/> has to look to face
    /// <paramref name="to"/>. Right if one is straight above the other.
    /// </summary>
    public static FaceDirection IsRightward(Vector2 from, Vector2 to) => from.X <= to.X ? FaceDirection.Right : FaceDirection.Left;
    public static FaceDirection Opposite(this FaceDirection face) => face == FaceDirection.Right ? FaceDirection.Left : FaceDirection.Right;
    public static Vector2 ToVector(this FaceDirection face) => face == FaceDirection.Right ? Vector2.UnitX : -Vector2.UnitX;

    /// <summary>Turns a figure towards a point, unless the point is straight above or below it.</summary>
    public static void FaceToward(this ILocomotion figure, Vector2 point)
    {
        if (point.X != figure.Position.X) figure.FaceDirection = IsRightward(figure.Position, point);
    }
}
