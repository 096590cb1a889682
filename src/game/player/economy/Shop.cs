using actor;
using core;
using item;
using localization;
using outfit;
using quest;
using rules;
using time;

namespace economy;

/// <summary>
/// A shop, as authors define it in <c>content/shops</c>. The more hearts the player has from its keeper, the more he sells. What
/// is available today is a <see cref="ShopOffer"/>.
/// </summary>
public sealed class Shop
{
    public required string name { get; init; }

    /// <summary>The shopkeeper.</summary>
    public required ActorData owner { get; init; }

    /// <summary>Colour of the awning above the goods.</summary>
    public Awning awning { get; init; }
    public required KeeperLines says { get; init; } = new();

    /// <summary>
    /// What is sold at each number of hearts: the first entry to everyone, the second from one heart on, and so on.
    /// </summary>
    public required Entry[] entries { get; init; } = [];

    /// <summary>Other shops whose items and clothes may be sold here: see <see cref="Entry.randomPickSlotCount"/>.</summary>
    public Shop[] randomPickOther { get; init; } = [];

    /// <summary>Free garment in the tutorial about buying clothes, which begins at each visit until the player owns it.</summary>
    public CostumeData? gift { get; init; }

    /// <summary>Quest during which clothes and hairstyles are free here.</summary>
    public QuestData? treat { get; init; }

    public bool AreClothesFree => treat is not null && SystemLocator.QuestSystem.ActiveQuests.Any(quest => quest.Data == treat);

    public bool SellsClothes => Costumes.Any();
    public bool IsHairdresser => SellsClothes && Costumes.All(static costume => costume.type == CostumeType.Hair);

    public override string ToString() => name;

    private IEnumerable<CostumeData> Costumes => entries.SelectMany(static entry => entry.AllCostumes);

    internal static IEnumerable<(string Field, string Fault)> Validate(Shop shop)
    {
        if (shop.randomPickOther.Contains(shop)) yield return (nameof(randomPickOther), "must not contain the shop itself");
        if (shop.randomPickOther is [] && shop.entries.Any(static entry => entry.randomPickSlotCount > 0))
        {
            yield return (nameof(randomPickOther), "must name other shops, because an entry has a randomPickSlotCount");
        }
    }

    /// <summary>Goods that are sold from a number of hearts on, or under a condition.</summary>
    public sealed class Entry
    {
        /// <summary>Condition for selling this entry, which then needs no hearts. Null if the hearts decide.</summary>
        public Rule? rule { get; init; }
        public ItemData[] items { get; init; } = [];
        public CostumeData[] costumes { get; init; } = [];

        /// <summary>Outfits of which each garment is sold.</summary>
        public Outfit[] outfits { get; init; } = [];

        /// <summary>One of these items is sold each day, chosen at random.</summary>
        public ItemData[] randomPerDay { get; init; } = [];

        /// <summary>
        /// Number of random items or clothes a day from the shops in <see cref="randomPickOther"/>. If these are A and B, the first open
        /// entry with such a number picks from the first entries of A and B, the next one from their second entries, and so on.
        /// </summary>
        public int randomPickSlotCount { get; init; }

        internal IEnumerable<CostumeData> AllCostumes => costumes.Concat(outfits.SelectMany(static outfit => outfit.costumes));
    }
}

/// <summary>Colours of the awning above the goods.</summary>
public enum Awning { Red, Lagoon, Indigo, Rose, Leaf }

/// <summary>What a shopkeeper says while the player looks at the goods.</summary>
public sealed class KeeperLines
{
    // Greetings by the time of day. A shop that is closed in the evening needs none for it.
    public BilingualText morning { get; init; }
    public BilingualText noon { get; init; }
    public BilingualText afternoon { get; init; }
    public BilingualText evening { get; init; }

    /// <summary>The shopkeeper has a gift for the player.</summary>
    public BilingualText gift { get; init; }

    /// <summary>The player can't afford an item.</summary>
    public BilingualText poor { get; init; }

    /// <summary>The player's bag has no room for the item.</summary>
    public BilingualText full { get; init; }
    public BilingualText thanks { get; init; }

    /// <summary>The player leaves without buying anything.</summary>
    public BilingualText nothing { get; init; }

    /// <summary>The player has sold an item.</summary>
    public BilingualText sells { get; init; }

    /// <summary>The player tries to sell the only fishing rod.</summary>
    public BilingualText onlyRod { get; init; }

    public BilingualText Welcome(DayPhase phase) => phase switch
    {
        DayPhase.Morning => morning,
        DayPhase.Noon => noon,
        DayPhase.Evening when evening != default => evening,
        _ => afternoon,
    };
}
