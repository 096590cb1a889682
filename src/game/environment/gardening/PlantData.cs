using item;
using rules;

namespace environment;

/// <summary>Kind of plant. The item is its seed.</summary>
public sealed class PlantData : GridObjectData
{
    /// <summary>Number of watered days until the plant is ripe, and of dry days until it withers.</summary>
    public int dayGrow
    {
        get;
        init => field = value > 0 ? value : throw new FormatException($"must be at least 1, not {value}");
    } = 6;

    /// <summary>Picture until the first watered day is over.</summary>
    public required Picture bibitSprite { get; init; }

    /// <summary>Pictures of the growing plant. The last one shows the ripe plant.</summary>
    public required Picture[] growSprites { get; init; }

    /// <summary>Crops and their amounts. The first one is the main crop.</summary>
    public required Dictionary<ItemData, MinMaxInt> harvestItem { get; init; }

    public ItemData mainOutput => harvestItem.Keys.First();
}
