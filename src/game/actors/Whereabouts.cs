using System.Numerics;
using environment;

namespace actor;

/// <summary>Where somebody stands or sits, and which way she looks. Without a place she is at home, where nobody sees her.</summary>
internal readonly record struct Whereabouts(SceneData? Scene, Vector2 Position, FaceDirection Facing, Posture Posture);
