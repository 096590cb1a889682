using System.Numerics;

namespace tovarine.util;

public static class TransformUtil
{
    /// <summary>Destroys the children at the end of this frame, the last one first.</summary>
    public static void DestroyChildren(this SceneObject thing)
    {
        for (int i = thing.Children.Count - 1; i >= 0; i--) thing.Children[i].Destroy();
    }

    /// <summary>Destroys the children at once, the first one first.</summary>
    public static void DestroyChildrenNow(this SceneObject thing)
    {
        while (thing.Children.Count > 0) thing.Children[0].DestroyNow();
    }
}

public static class Transform2DUtil
{
    /// <summary>Moves the object in 2D. Its depth stays the same.</summary>
    public static void SetPosition2D(this SceneObject thing, Vector2 point) => thing.Position = new Vector3(point, thing.Position.Z);

    /// <summary>Moves the object to the position of another one. Its depth stays the same.</summary>
    public static void SetPosition2D(this SceneObject thing, SceneObject other) =>
        thing.Position = other.Position with { Z = thing.Position.Z };
}
