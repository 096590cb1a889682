using System.Numerics;
using environment;

namespace actor;

/// <summary>Where somebody stands or sits, and which way he looks. Without a place he is at home, where nobody sees him.</summary>
internal readonly record struct Whereabouts(SceneData? Scene, Vector2 Position, FaceDirection Facing, Posture Posture);
