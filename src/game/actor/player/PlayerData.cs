using core;
using item;
using outfit;

namespace actor;

/// <summary>Authored data of the player character. Her name isn't included, since the player chooses it.</summary>
public sealed class PlayerData : ActorData
{
    /// <summary>Clothes at the beginning of a game.</summary>
    public required Outfit startingOutfit { get; init; }

    /// <summary>Objects that the player character carries for villagers. The first one whose rules hold is shown.</summary>
    public Errand[] errands { get; init; } = [];

    /// <summary>Items that developers can add to the bag: see <see cref="DebugSwitches.AddTestItems"/>.</summary>
    public IReadOnlyList<DebugItem> testItem { get; init; } = [];

    public override string Name =>
        throw new InvalidOperationException("PlayerData has no name: the player chooses it. Use GLOBAL.Player.Name.");
}

/// <summary>A kind of item, and how many of it a developer gets.</summary>
public sealed record DebugItem
{
    public required ItemData itemdata { get; init; }
    public int count { get; init; } = 1;
}
