using System.Numerics;
using core;
using pawn;

namespace actor;

/// <summary>A villager in the running game. She is always somewhere; a body she has only while the player could see her.</summary>
public sealed class WorldNpcActor(NPCData data, PawnPool pawns) : IActor
{
    private ActorObject? _pawn;
    private Vector2 _position;
    private FaceDirection _facing;

    public ActorData Data => data;
    public string Name => data.Name;
    public SceneData? Scene { get; private set; }
    public SceneObject? SceneObject => _pawn?.Object;
    public ILocomotion? Locomotion => _pawn?.Locomotion;

    /// <summary>Setting it moves no body: that walks.</summary>
    public Vector2 Position { get => Locomotion?.Position ?? _position; set => _position = value; }

    public FaceDirection FaceDirection
    {
        get => Locomotion?.FaceDirection ?? _facing;
        set
        {
            _facing = value;
            Locomotion?.FaceDirection = value;
        }
    }

    public void SetLocation(Vector2 position, FaceDirection facing, SceneData? scene)
    {
        Scene = scene;
        if (scene is null) return;

        Position = position;
        FaceDirection = facing;
    }

    public void Spawn()
    {
        if (_pawn is not null) return;

        _pawn = pawns.Get();
        _pawn.Object.Name = Name;
        _pawn.Locomotion.Position = _position;
        _pawn.Locomotion.FaceDirection = _facing;
        _pawn.Identifier.Current = this;
    }

    public void Despawn()
    {
        if (_pawn is null) return;

        pawns.Release(_pawn);
        _pawn = null;
    }
}
