using actor;
using item;
using outfit;

namespace economy;

/// <summary>
/// What one shop sells, as authors wrote it down in <c>content/shops</c>. The better its keeper knows her, the more he
/// shows her. What she can buy today is its <see cref="ShopOffer"/>.
/// </summary>
public sealed class Shop
{
    public required string name { get; init; }

    /// <summary>The keeper.</summary>
    public required ActorData owner { get; init; }

    /// <summary>The first is for everybody, the next for whoever has the keeper's first heart, and so forth.</summary>
    public required Entry[] entries { get; init; } = [];

    public override string ToString() => name;

    public sealed class Entry
    {
        public ItemData[] items { get; init; } = [];
        public CostumeData[] costumes { get; init; } = [];

        /// <summary>One of these a day, by chance.</summary>
        public ItemData[] randomPerDay { get; init; } = [];
    }
}
