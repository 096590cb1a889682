using System.Numerics;
using actor;

namespace cutscene;

/// <summary>Where somebody stands in a scene, which way he looks there if it matters, and whether he sits or sleeps.</summary>
/// <param name="At">Where his feet are.</param>
/// <param name="Looks">Which way he looks; null if it does not matter.</param>
/// <param name="Posture">Whether he sits or sleeps.</param>
/// <param name="Lift">A thing stands so high above it.</param>
public readonly record struct StagePlace(Vector2 At, FaceDirection? Looks = null, Posture Posture = Posture.Stand, float Lift = 0);
