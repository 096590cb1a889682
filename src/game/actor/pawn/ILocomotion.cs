using System.Numerics;
using actor;

namespace pawn;

/// <summary>Moves a figure in the world. Nothing else may move it.</summary>
public interface ILocomotion
{
    /// <summary>Direction in which the figure wants to go. Zero while it stands.</summary>
    Vector2 Velocity { get; }

    /// <summary>Whether the figure is walking to a point: see <see cref="MoveTo"/>.</summary>
    bool IsWalkingPath { get; }

    /// <summary>Walking speed. 50 is one world unit per second.</summary>
    float Speed { get; set; }
    Vector2 Position { get; set; }
    FaceDirection FaceDirection { get; set; }

    /// <summary>Stops the figure and ignores all movement until <see cref="Unfreeze"/>.</summary>
    void Freeze();
    void Unfreeze();

    /// <summary>Ends the current walk without calling back.</summary>
    void Stop();

    /// <summary>Walks to a point, around obstacles. In a coroutine, use <see cref="Walks"/>.</summary>
    /// <param name="target">Where to go. If it is blocked, the walk ends as near to it as possible.</param>
    /// <param name="canInterrupted">Whether <see cref="Move"/> can end this walk.</param>
    /// <param name="onReachDestination">Called on arrival.</param>
    /// <param name="onInterrupted">
    /// Called when the walk ends in any way except by <see cref="Stop"/> or <see cref="Freeze"/>: when another movement interrupts
    /// it, and also on arrival, before the other callback.
    /// </param>
    void MoveTo(Vector2 target, bool canInterrupted, Action? onReachDestination = null, Action? onInterrupted = null);

    /// <summary>Steers the figure. Zero makes it stand, but doesn't end a walk to a point.</summary>
    void Move(Vector2 direction);
}
