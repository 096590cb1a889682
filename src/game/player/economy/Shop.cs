using actor;
using item;
using outfit;
using tovarine.util;

namespace economy;

/// <summary>
/// What one shop sells, as authors wrote it down in <c>content/shops</c>. The better its keeper knows her, the more he
/// shows her. What she can buy today is put out each morning by the <see cref="EconomySystem"/>.
/// </summary>
public sealed class Shop
{
    private readonly List<ItemData> _items = [];
    private readonly List<CostumeData> _costumes = [];

    public required string name { get; init; }

    /// <summary>The keeper.</summary>
    public required ActorData owner { get; init; }

    /// <summary>The first is for everybody, the next for whoever has the keeper's first heart, and so forth.</summary>
    public required Entry[] entries { get; init; } = [];

    // Today's offer
    public IReadOnlyList<ItemData> Items => _items;
    public IReadOnlyList<CostumeData> Costumes => _costumes;

    /// <summary>Puts out today's offer for somebody who has so many of the keeper's hearts.</summary>
    public void Refresh(int hearts)
    {
        _items.Clear();
        _costumes.Clear();
        foreach (Entry entry in entries.Take(hearts + 1))
        {
            _items.AddRange(entry.items);
            _costumes.AddRange(entry.costumes);
            if (entry.randomPerDay.Length > 0) _items.Add(entry.randomPerDay.RandomItem());
        }
    }

    public override string ToString() => name;

    public sealed class Entry
    {
        public ItemData[] items { get; init; } = [];
        public CostumeData[] costumes { get; init; } = [];

        /// <summary>One of these a day, by chance.</summary>
        public ItemData[] randomPerDay { get; init; } = [];
    }
}
