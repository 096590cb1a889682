namespace tovarine.util;

public static class ObjectUtil
{
    /// <summary>The thing itself, or null when it is no longer there.</summary>
    public static SceneObject? OrNull(this SceneObject? thing) => thing is { IsDestroyed: false } ? thing : null;

    /// <inheritdoc cref="OrNull(SceneObject?)"/>
    public static T? OrNull<T>(this T? component) where T : Component => component is { IsDestroyed: false } ? component : null;
}
