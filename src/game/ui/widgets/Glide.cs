using System.Numerics;

namespace userInterface;

/// <summary>
/// How far something has moved aside for somebody who walks past. It glides there: it must not jump from one side of her to the other.
/// </summary>
public sealed class Glide
{
    private const float Speed = 12;

    private Vector2 _way;
    private bool _isUnderWay;

    /// <summary>Comes every frame while it is seen.</summary>
    public Vector2 Towards(Vector2 goal, float seconds)
    {
        _way = _isUnderWay ? Vector2.Lerp(_way, goal, MathF.Min(1, seconds * Speed)) : goal;
        _isUnderWay = true;
        return _way;
    }

    /// <summary>It is not seen. When it comes it is at once where it belongs.</summary>
    public void Forget() => _isUnderWay = false;
}
