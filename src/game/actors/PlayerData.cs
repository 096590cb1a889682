using outfit;

namespace actor;

/// <summary>The player as authors wrote her down. Her name is not among it: she chooses that herself.</summary>
public sealed class PlayerData : ActorData
{
    /// <summary>What she comes home in.</summary>
    public required Outfit startingOutfit { get; init; }

    public override string Name =>
        throw new InvalidOperationException("Name player cannot access via PlayerData, use GLOBAL.Player.Name instead.");
}
