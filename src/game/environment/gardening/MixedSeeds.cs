using item;

namespace environment;

/// <summary>Kind of seed that grows into a random plant.</summary>
public sealed class MixedSeeds : ItemData
{
    /// <summary>Plants that the seed can grow into.</summary>
    public required PlantData[] oneOf { get; init; }
}
