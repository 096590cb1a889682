namespace item;

/// <summary>A tool, such as a watering can or a fishing rod. It doesn't wear out.</summary>
public sealed class ToolData : ItemData
{
    /// <summary>Energy that working with the tool would cost. Not used by the game.</summary>
    public int energyCost { get; init; } = 10;

    /// <summary>
    /// Level of the tool: a better rod catches bigger fish. Not the same as <see cref="IItem.Quality"/>, which every item has.
    /// </summary>
    public ItemQuality quality { get; init; }
    public ToolType toolType { get; init; }
}

/// <summary>What a tool is for. Content files use these names.</summary>
public enum ToolType
{
    /// <summary>Not used by the game.</summary>
    Hammer,
    ScissorsPlant,
    WaterCan,
    Fisher,
}
