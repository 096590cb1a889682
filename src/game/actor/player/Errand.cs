using rules;

namespace actor;

/// <summary>
/// An object that the player character takes to a villager. She carries it in her hand; it isn't an item in the bag.
/// </summary>
public sealed record Errand
{
    public required Picture picture { get; init; }

    /// <summary>Conditions under which the player character carries the object.</summary>
    public required Rule[] when { get; init; }

    /// <summary>The owner, if the object is an umbrella. The player character opens it when it rains.</summary>
    public ActorData? umbrellaOf { get; init; }
}
