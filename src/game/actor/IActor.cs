using System.Numerics;
using dialog;
using environment;
using pawn;

namespace actor;

/// <summary>
/// A character in the running game: the player character or a villager. Villagers have a body only in the current place.
/// </summary>
public interface IActor
{
    ActorData Data { get; }

    /// <summary>Display name.</summary>
    string Name { get; }

    /// <summary>Place where the character is, or null if he is nowhere in the village.</summary>
    SceneData? Scene { get; }
    Vector2 Position { get; set; }
    FaceDirection FaceDirection { get; set; }

    /// <summary>Scene object of the character's body, or null while he has none.</summary>
    SceneObject? SceneObject { get; }
    ILocomotion? Locomotion { get; }

    void SetLocation(Vector2 position, FaceDirection facing, SceneData? scene);

    /// <summary>Shows the character if he is in the current place.</summary>
    void Spawn();
    void Despawn();

    /// <summary>
    /// Adds choices to the next conversation with this villager. The menu then begins with a choice for the usual dialogue.
    /// Listeners of <see cref="ActorSystem.TalkStarted"/> can add choices to the conversation that is just beginning.
    /// </summary>
    void RegisterChoiceWhenTalk(params DialogChoiceSet.Choice[] choices) { }
}
