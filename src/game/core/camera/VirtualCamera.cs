/*
 * Forwards targets and bounds to a camera that it attaches to its own object, so that the object's
 * active flag governs both.
 */
using System.Numerics;

namespace core;

/// <summary>Camera controller for all places. Each place sets its bounds by <see cref="SceneBound"/>.</summary>
public sealed class VirtualCamera : Component, CameraRig
{
    private readonly Camera _camera = new();

    public void Activated(SceneObject? target)
    {
        // With a null or destroyed target, the camera keeps its previous one, and the object is
        // still activated.
        if (target is { IsDestroyed: false }) SetFocus(target);
        Object.IsActive = true;
    }

    public void SetFocus(SceneObject target) => _camera.JumpTo(target);
    public void Follow(SceneObject target) => _camera.Target = target;
    public void ShutDown() => Object.IsActive = false;
    public void SetBound(IReadOnlyList<Vector2> outline) => _camera.Bounds = outline;

    protected override void OnCreate() => Object.Add(_camera);
}
