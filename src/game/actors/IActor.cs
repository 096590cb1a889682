using System.Numerics;
using dialog;
using environment;
using pawn;

namespace actor;

/// <summary>Somebody who lives in the village: the player, or a villager, whose body is only there while he is where she is.</summary>
public interface IActor
{
    ActorData Data { get; }

    /// <summary>What the player reads.</summary>
    string Name { get; }

    /// <summary>Where he is, or null when he is nowhere.</summary>
    SceneData? Scene { get; }
    Vector2 Position { get; set; }
    FaceDirection FaceDirection { get; set; }

    /// <summary>His body, while he has one.</summary>
    SceneObject? SceneObject { get; }
    ILocomotion? Locomotion { get; }

    void SetLocation(Vector2 position, FaceDirection facing, SceneData? scene);

    /// <summary>Shows him in the place that is loaded, if that is where he is.</summary>
    void Spawn();
    void Despawn();

    /// <summary>
    /// Adds something to the next talk with him, beside what he says by himself. The player then chooses, and her first
    /// choice is always a talk. Whoever does this on <see cref="ActorSystem.TalkStarted"/> is in time for the talk that begins.
    /// </summary>
    void RegisterChoiceWhenTalk(params DialogChoiceSet.Choice[] choices) { }
}
