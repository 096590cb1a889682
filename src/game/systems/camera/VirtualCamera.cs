using System.Numerics;

namespace core;

/// <summary>
/// The camera that goes with her from place to place. Each place says by its <see cref="SceneBound"/> how far it may look.
/// </summary>
public sealed class VirtualCamera : Component, CameraRig
{
    private readonly Camera _camera = new();

    public void Activated(SceneObject? target)
    {
        if (target is { IsDestroyed: false }) SetFocus(target);
        Object.IsActive = true;
    }

    public void SetFocus(SceneObject target) => _camera.JumpTo(target);
    public void Follow(SceneObject target) => _camera.Target = target;
    public void ShutDown() => Object.IsActive = false;
    public void SetBound(IReadOnlyList<Vector2> outline) => _camera.Bounds = outline;

    protected override void OnCreate() => Object.Add(_camera);
}
