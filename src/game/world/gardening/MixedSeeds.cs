using item;

namespace environment;

/// <summary>Seeds that have lost their label. Only their bed knows what they are.</summary>
public sealed class MixedSeeds : ItemData
{
    /// <summary>What may come up.</summary>
    public required PlantData[] oneOf { get; init; }
}
