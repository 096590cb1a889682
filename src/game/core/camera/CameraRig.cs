using System.Numerics;

namespace core;

/// <summary>Controls the camera: it follows a target, and its view stays inside the bounds of the place.</summary>
public interface CameraRig
{
    /// <summary>Switches the camera on and jumps to the target, unless that is null or destroyed.</summary>
    void Activated(SceneObject? target);

    /// <summary>Follows this target, and jumps to it.</summary>
    void SetFocus(SceneObject target);

    /// <summary>Follows this target, and moves there smoothly.</summary>
    void Follow(SceneObject target);

    /// <summary>Switches the camera off. The view stays as it is.</summary>
    void ShutDown();

    /// <summary>Limits the view to this outline, in world units.</summary>
    void SetBound(IReadOnlyList<Vector2> outline);
}
