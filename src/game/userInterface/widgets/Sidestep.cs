using System.Numerics;

namespace userInterface;

/// <summary>Smooths the offset of an element that avoids others, so that it doesn't jump from one side to the other.</summary>
public sealed class Sidestep
{
    private const float Speed = 12;

    private Vector2? _way;

    /// <summary>Returns the next offset on the way to the target offset. Call every frame while the element is visible.</summary>
    public Vector2 Towards(Vector2 goal, float seconds)
    {
        Vector2 way = _way is { } now ? Vector2.Lerp(now, goal, MathF.Min(1, seconds * Speed)) : goal;
        _way = way;
        return way;
    }

    /// <summary>Call when the element is hidden. The next offset is then used without smoothing.</summary>
    public void Reset() => _way = null;
}
