using item;
using rules;

namespace environment;

/// <summary>A seed, and what grows from it.</summary>
public sealed class PlantData : GridObjectData
{
    /// <summary>How many watered days it takes to ripen. It lives as long without any water.</summary>
    public int dayGrow
    {
        get;
        init => field = value > 0 ? value : throw new FormatException($"must be at least 1, not {value}");
    } = 6;

    /// <summary>Just sown.</summary>
    public required Picture bibitSprite { get; init; }

    /// <summary>From the first leaf on; the last one is ripe.</summary>
    public required Picture[] growSprites { get; init; }

    /// <summary>What a harvest brings, and how much of it. The first is what it is grown for.</summary>
    public required Dictionary<ItemData, MinMaxInt> harvestItem { get; init; }

    public ItemData mainOutput => harvestItem.Keys.First();
}
