using System.Numerics;
using core;
using pawn;

namespace actor;

/// <summary>A villager in the running game. She is always somewhere; a body she has only while that is where the player is.</summary>
public sealed class WorldNpcActor(NPCData data) : IActor
{
    public ActorData Data => data;
    public string Name => data.Name;
    public SceneData? Scene { get; private set; }
    public Vector2 Position { get; set; }
    public FaceDirection FaceDirection { get; set; }
    public SceneObject? SceneObject => null;
    public ILocomotion? Locomotion => null;

    public void SetLocation(Vector2 position, FaceDirection facing, SceneData? scene)
    {
        Scene = scene;
        if (scene is null) return;

        Position = position;
        FaceDirection = facing;
    }

    public void Spawn() { }
    public void Despawn() { }
}
