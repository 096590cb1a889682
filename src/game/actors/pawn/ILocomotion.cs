using System.Numerics;
using actor;

namespace pawn;

/// <summary>How a figure in the world moves. Nobody else moves it.</summary>
public interface ILocomotion
{
    /// <summary>Which way it wants to go; no length when it stands.</summary>
    Vector2 Velocity { get; }

    /// <summary>Whether it is on its way to a point: see <see cref="MoveTo"/>.</summary>
    bool IsWalkingPath { get; }

    /// <summary>50 is one world unit a second.</summary>
    float Speed { get; set; }
    Vector2 Position { get; set; }
    FaceDirection FaceDirection { get; set; }

    /// <summary>Stops it and keeps it where it is until <see cref="Unfreeze"/>.</summary>
    void Freeze();
    void Unfreeze();

    /// <summary>Ends its walk. Nobody is called back.</summary>
    void Stop();

    /// <summary>Walks to a point, around whatever stands in the way. A routine uses <see cref="Walks"/>.</summary>
    /// <param name="target">Where to.</param>
    /// <param name="canInterrupted">Whether <see cref="Move"/> may end this walk.</param>
    /// <param name="onReachDestination">Runs when it has arrived.</param>
    /// <param name="onInterrupted">Runs when the walk ends in any way, before the arrival is told.</param>
    void MoveTo(Vector2 target, bool canInterrupted, Action? onReachDestination = null, Action? onInterrupted = null);

    /// <summary>Steers it. No direction lets it stand, but ends no walk to a point.</summary>
    void Move(Vector2 direction);
}
