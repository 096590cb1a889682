using System.Numerics;
using environment;

namespace actor;

/// <summary>Position, direction and posture of a villager. Without a place, he is at home, where the player can't see him.</summary>
internal readonly record struct Whereabouts(SceneData? Scene, Vector2 Position, FaceDirection Facing, Posture Posture);
