using System.Numerics;

namespace userInterface;

/// <summary>Smooths the offset of an element that avoids others, so that it doesn't jump from one side to the other.</summary>
public sealed class Sidestep
{
    private const float Speed = 12;

    private Vector2? _offset;

    /// <summary>Returns the next offset on the way to the target offset. Call every frame while the element is visible.</summary>
    public Vector2 Towards(Vector2 target, float seconds)
    {
        Vector2 offset = _offset is { } current ? Vector2.Lerp(current, target, MathF.Min(1, seconds * Speed)) : target;
        _offset = offset;
        return offset;
    }

    /// <summary>Call when the element is hidden. The next offset is then used without smoothing.</summary>
    public void Reset() => _offset = null;
}
