using System.Numerics;

namespace actor;

/// <summary>Where the player was asked to walk, and what she is to do there.</summary>
internal sealed class WalkRequest(Vector2 target, float stopDistance, Action? onArrive, Action? onInterrupted, bool playAction)
{
    public Vector2 Target => target;
    public Action? OnArrive => onArrive;
    public bool PlayAction => playAction;

    /// <summary>She has given it up, or her way has ended before she was near enough.</summary>
    public bool IsInterrupted { get; private set; }

    public bool IsReachedFrom(Vector2 point) => Vector2.Distance(point, target) <= stopDistance;

    /// <summary>Tells so, once.</summary>
    public void Interrupt()
    {
        if (IsInterrupted) return;

        IsInterrupted = true;
        onInterrupted?.Invoke();
    }
}
