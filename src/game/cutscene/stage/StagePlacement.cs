using System.Numerics;
using actor;

namespace cutscene;

/// <summary>Position of an actor or a prop, with the actor's direction and posture.</summary>
/// <param name="Position">Position of the feet.</param>
/// <param name="Direction">Direction, or null to keep it.</param>
/// <param name="Posture">Whether the actor stands, sits or sleeps.</param>
/// <param name="Lift">Height above the ground, in world units.</param>
public readonly record struct StagePlacement(Vector2 Position, FaceDirection? Direction = null, Posture Posture = Posture.Stand,
    float Lift = 0);
