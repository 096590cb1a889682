using System.Numerics;

namespace tovarine.util;

public static class TransformUtil
{
    /// <summary>Ends them after this frame, the last one first.</summary>
    public static void DestroyChildren(this SceneObject thing)
    {
        for (int i = thing.Children.Count - 1; i >= 0; i--) thing.Children[i].Destroy();
    }

    /// <summary>Ends them at once, the first one first.</summary>
    public static void DestroyChildrenNow(this SceneObject thing)
    {
        while (thing.Children.Count > 0) thing.Children[0].DestroyNow();
    }
}

public static class Transform2DUtil
{
    /// <summary>Moves it on the plane; its depth stays.</summary>
    public static void SetPosition2D(this SceneObject thing, Vector2 point) => thing.Position = new Vector3(point, thing.Position.Z);

    /// <summary>Moves it to where the other one stands; its depth stays.</summary>
    public static void SetPosition2D(this SceneObject thing, SceneObject other) =>
        thing.Position = other.Position with { Z = thing.Position.Z };
}
