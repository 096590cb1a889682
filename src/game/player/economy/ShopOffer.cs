using item;
using outfit;
using tovarine.util;

namespace economy;

/// <summary>What a shop has today for somebody with so many of its keeper's hearts: see <see cref="EconomySystem.GetOffer"/>.</summary>
public sealed class ShopOffer
{
    public ShopOffer(Shop shop, int hearts)
    {
        Shop.Entry[] open = [.. shop.entries.Take(hearts + 1)];
        Items = [.. open.SelectMany(ItemsOfToday)];
        Costumes = [.. open.SelectMany(static entry => entry.costumes)];
        Locked = [.. shop.entries.Index().Skip(open.Length)];
    }

    public IReadOnlyList<ItemData> Items { get; }
    public IReadOnlyList<CostumeData> Costumes { get; }

    /// <summary>What the keeper does not show her yet, and how many of his hearts it takes.</summary>
    public IReadOnlyList<(int Hearts, Shop.Entry Entry)> Locked { get; }

    private static IEnumerable<ItemData> ItemsOfToday(Shop.Entry entry) =>
        entry.randomPerDay.Length == 0 ? entry.items : [.. entry.items, entry.randomPerDay.RandomItem()];
}
