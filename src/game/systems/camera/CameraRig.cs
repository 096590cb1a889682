using System.Numerics;

namespace core;

/// <summary>The one camera through which the world is seen. It follows somebody and never looks beyond the place.</summary>
public interface CameraRig
{
    /// <summary>Follows this target from now on, if it is there, and switches the camera on.</summary>
    void Activated(SceneObject? target);

    /// <summary>Follows this target from now on and is there at once.</summary>
    void SetFocus(SceneObject target);

    /// <summary>Follows this target from now on, and glides there.</summary>
    void Follow(SceneObject target);

    /// <summary>Switches the camera off. The view stays where it was.</summary>
    void ShutDown();

    /// <summary>Keeps the view inside this outline.</summary>
    void SetBound(IReadOnlyList<Vector2> outline);
}
