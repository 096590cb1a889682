using System.Numerics;

namespace core;

/// <summary>A door, or the edge of a street, that leads to another place. It goes on an object with a trigger.</summary>
public sealed class SceneGate(SceneData target) : Component
{
    public SceneData TargetScene => target;

    /// <summary>In front of it: where she stands when she comes through, and where she walks to when she taps it.</summary>
    public required Vector2 SpawnPosition { get; init; }

    /// <summary>Whether walking into it leads through. Into the open it always does.</summary>
    public bool IsDirect { get; init; }
}
