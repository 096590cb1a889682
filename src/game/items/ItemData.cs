using economy;
using localization;

namespace item;

/// <summary>Something that can be owned, as authors wrote it down: a file or an entry of <c>content/items</c>.</summary>
public class ItemData
{
    /// <summary>What the content calls it.</summary>
    public required string name { get; init; }
    public required int id { get; init; }
    public required Picture icon { get; init; }
    public ItemType type { get; init; }

    /// <summary>What eating one piece gives.</summary>
    public int energyGain { get; init; }
    public LocalizeString itemName { get; init; }
    public LocalizeString itemDescription { get; init; }
    public IReadOnlyDictionary<Currency, int> price { get; init; } = new Dictionary<Currency, int>();

    /// <summary>How many pieces one slot holds.</summary>
    public int maxStack { get; init; } = 10;
}
