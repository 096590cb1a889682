using System.Numerics;
using pawn;

namespace actor;

/// <summary>Walks that a routine waits for: <c>yield return player.Walk(to)</c>.</summary>
public static class Walks
{
    /// <summary>
    /// Sets out at once. The wait is over when he has arrived, and also when he cannot: he is steered, stopped, frozen, hidden
    /// or sent elsewhere.
    /// </summary>
    public static IWait Walk(this ILocomotion walker, Vector2 target)
    {
        bool isOver = false;
        walker.MoveTo(target, canInterrupted: true, End, End);
        return Wait.Until(() => isOver || !walker.IsWalkingPath);

        void End() => isOver = true;
    }

    /// <inheritdoc cref="Walk(ILocomotion, Vector2)"/>
    /// <returns>Null, which is no more than a frame, for somebody who is not to be seen.</returns>
    public static IWait? Walk(this IActor actor, Vector2 target) => actor.Locomotion?.Walk(target);
}
