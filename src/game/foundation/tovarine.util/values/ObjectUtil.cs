namespace tovarine.util;

/// <summary>Not used by the game.</summary>
public static class ObjectUtil
{
    /// <summary>Returns the object, or null if it has been destroyed.</summary>
    public static SceneObject? OrNull(this SceneObject? sceneObject) => sceneObject is { IsDestroyed: false } ? sceneObject : null;

    /// <inheritdoc cref="OrNull(SceneObject?)"/>
    public static T? OrNull<T>(this T? component) where T : Component => component is { IsDestroyed: false } ? component : null;
}
