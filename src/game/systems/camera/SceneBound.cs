using System.Numerics;

namespace core;

/// <summary>The outline of a place, in world units: the camera never looks beyond it.</summary>
public sealed class SceneBound(IReadOnlyList<Vector2> outline) : Component
{
    // A picture of a single place has no camera rig.
    protected override void OnCreate() => GLOBAL.CameraRig?.SetBound(outline);
}
