using System.Numerics;
using actor;

namespace cutscene;

/// <summary>Where somebody stands in a scene, which way he looks there if it matters, and whether he sits or sleeps.</summary>
public readonly record struct StagePlace(Vector2 At, FaceDirection? Looks = null, Posture Posture = Posture.Stand);
