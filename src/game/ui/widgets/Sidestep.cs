using System.Numerics;

namespace userInterface;

/// <summary>
/// How far something has moved aside for somebody who walks past. It glides there: it must not jump from one side of her to the other.
/// </summary>
public sealed class Sidestep
{
    private const float Speed = 12;

    private Vector2? _way;

    /// <summary>Comes every frame while it is seen.</summary>
    public Vector2 Towards(Vector2 goal, float seconds)
    {
        Vector2 way = _way is { } now ? Vector2.Lerp(now, goal, MathF.Min(1, seconds * Speed)) : goal;
        _way = way;
        return way;
    }

    /// <summary>It is not seen. When it comes it is at once where it belongs.</summary>
    public void Forget() => _way = null;
}
