using System.Numerics;
using dialog;
using environment;
using pawn;

namespace actor;

/// <summary>Somebody who lives in the village: the player or a villager. Her body is only there while she is where the player is.</summary>
public interface IActor
{
    ActorData Data { get; }

    /// <summary>What the player reads.</summary>
    string Name { get; }

    /// <summary>Where she is, or null when she is nowhere.</summary>
    SceneData? Scene { get; }
    Vector2 Position { get; set; }
    FaceDirection FaceDirection { get; set; }

    /// <summary>Her body, while she has one.</summary>
    SceneObject? SceneObject { get; }
    ILocomotion? Locomotion { get; }

    void SetLocation(Vector2 position, FaceDirection facing, SceneData? scene);

    /// <summary>Shows her in the place that is loaded.</summary>
    void Spawn();
    void Despawn();

    /// <summary>
    /// Adds something to the next talk with her, beside what she says by herself. The player then chooses, and her first
    /// choice is always a talk. Whoever does this on <see cref="ActorSystem.TalkStarted"/> is in time for the talk that begins.
    /// </summary>
    void RegisterChoiceWhenTalk(params DialogChoiceSet.Choice[] choices) { }
}
