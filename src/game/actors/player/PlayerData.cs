using core;
using item;
using outfit;

namespace actor;

/// <summary>The player as authors wrote her down. Her name is not among it: she chooses that herself.</summary>
public sealed class PlayerData : ActorData
{
    /// <summary>What she comes home in.</summary>
    public required Outfit startingOutfit { get; init; }

    /// <summary>What she carries for others: the first of these that holds.</summary>
    public Errand[] errands { get; init; } = [];

    /// <summary>What developers want to have in the bag: see <see cref="DebugSwitches.AddTestItems"/>.</summary>
    public IReadOnlyList<TestItem> testItem { get; init; } = [];

    public override string Name =>
        throw new InvalidOperationException("Name player cannot access via PlayerData, use GLOBAL.Player.Name instead.");
}

public sealed record TestItem
{
    public required ItemData itemdata { get; init; }
    public int count { get; init; } = 1;
}
