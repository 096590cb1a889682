using System.Numerics;

namespace tovarine.util;

public static class Transform2DUtil
{
    /// <summary>Moves it on the plane; its depth stays.</summary>
    public static void SetPosition2D(this SceneObject thing, Vector2 point) => thing.Position = new Vector3(point, thing.Position.Z);

    /// <summary>Moves it to where the other one stands; its depth stays.</summary>
    public static void SetPosition2D(this SceneObject thing, SceneObject other) => thing.Position = other.Position with { Z = thing.Position.Z };
}
