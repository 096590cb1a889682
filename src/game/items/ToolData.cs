namespace item;

/// <summary>Something that she works with: a watering can, a rod. It lasts for ever.</summary>
public sealed class ToolData : ItemData
{
    public int energyCost { get; init; } = 10;

    /// <summary>How good it is: with a better rod she gets at bigger fish. A piece of it has a quality of its own, as everything has.</summary>
    public ItemQuality quality { get; init; }
    public ToolType toolType { get; init; }
}

/// <summary>What a tool is for. Authors write these names.</summary>
public enum ToolType
{
    Hammer,
    ScissorsPlant,
    WaterCan,
    Fisher,
}
