using System.Numerics;

namespace tovarine.util;

/// <summary>Not used by the game.</summary>
public static class TransformUtil
{
    /// <summary>Destroys the children at the end of this frame, the last one first.</summary>
    public static void DestroyChildren(this SceneObject sceneObject)
    {
        for (int i = sceneObject.Children.Count - 1; i >= 0; i--) sceneObject.Children[i].Destroy();
    }

    /// <summary>Destroys the children at once, the first one first.</summary>
    public static void DestroyChildrenNow(this SceneObject sceneObject)
    {
        while (sceneObject.Children.Count > 0) sceneObject.Children[0].DestroyNow();
    }
}

/// <summary>Not used by the game.</summary>
public static class Transform2DUtil
{
    /// <summary>Moves the object in 2D. Its depth stays the same.</summary>
    public static void SetPosition2D(this SceneObject sceneObject, Vector2 point) =>
        sceneObject.Position = new Vector3(point, sceneObject.Position.Z);

    /// <summary>Moves the object to the position of another one. Its depth stays the same.</summary>
    public static void SetPosition2D(this SceneObject sceneObject, SceneObject other) =>
        sceneObject.Position = other.Position with { Z = sceneObject.Position.Z };
}
