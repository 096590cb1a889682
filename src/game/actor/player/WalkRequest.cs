using System.Numerics;

namespace actor;

/// <summary>A request to walk to a point and do something there.</summary>
internal sealed class WalkRequest(Vector2 target, float stopDistance, Action? onArrive, Action? onWalkEnded, bool playAction)
{
    public Vector2 Target => target;
    public Action? OnArrive => onArrive;
    public bool PlayAction => playAction;

    /// <summary>Whether the walk was interrupted, or the end of its path is reached.</summary>
    public bool HasWalkEnded { get; private set; }

    public bool IsReachedFrom(Vector2 point) => Vector2.Distance(point, target) <= stopDistance;

    /// <summary>Marks the walk as ended, and calls <c>onWalkEnded</c> the first time.</summary>
    public void EndWalk()
    {
        if (HasWalkEnded) return;

        HasWalkEnded = true;
        onWalkEnded?.Invoke();
    }
}
