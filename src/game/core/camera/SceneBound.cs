using System.Numerics;

namespace core;

/// <summary>Camera bounds of a place: its outline in world units.</summary>
public sealed class SceneBound(IReadOnlyList<Vector2> outline) : Component
{
    // There is no camera rig when a single place is rendered as a picture.
    protected override void OnCreate() => GLOBAL.CameraRig?.SetBound(outline);
}
