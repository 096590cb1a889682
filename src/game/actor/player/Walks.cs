using System.Numerics;
using pawn;

namespace actor;

/// <summary>Walks that a coroutine can wait for: <c>yield return player.Walk(to)</c>.</summary>
public static class Walks
{
    /// <summary>
    /// Starts the walk at once. The wait ends on arrival, and also when the character can't arrive: he is steered, stopped,
    /// frozen, hidden or sent elsewhere.
    /// </summary>
    public static IWait Walk(this ILocomotion walker, Vector2 target)
    {
        bool isOver = false;
        walker.MoveTo(target, canInterrupted: true, End, End);
        return Wait.Until(() => isOver || !walker.IsWalkingPath);

        void End() => isOver = true;
    }

    /// <inheritdoc cref="Walk(ILocomotion, Vector2)"/>
    /// <returns>Null, which waits for one frame, if the character has no body.</returns>
    public static IWait? Walk(this IActor actor, Vector2 target) => actor.Locomotion?.Walk(target);
}
