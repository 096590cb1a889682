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
/// What one shop sells, as authors wrote it down in <c>content/shops</c>. The better its keeper knows her, the more he
/// shows her. What she can buy today is its <see cref="ShopOffer"/>.
/// </summary>
public sealed class Shop
{
    public required string name { get; init; }

    /// <summary>The keeper.</summary>
    public required ActorData owner { get; init; }

    /// <summary>What colour hangs over his goods.</summary>
    public Awning awning { get; init; }
    public required KeeperLines says { get; init; } = new();

    /// <summary>The first is for everybody, the next for whoever has the keeper's first heart, and so forth.</summary>
    public required Entry[] entries { get; init; } = [];

    /// <summary>Neighbours who leave something with him to sell: see <see cref="Entry.randomPickSlotCount"/>.</summary>
    public Shop[] randomPickOther { get; init; } = [];

    /// <summary>Who comes for the first time gets it for nothing, and learns how one buys clothes.</summary>
    public CostumeData? gift { get; init; }

    /// <summary>As long as she is at this, the keeper takes nothing for what there is to wear.</summary>
    public QuestData? treat { get; init; }

    public bool IsTreat => treat is not null && SystemLocator.QuestSystem.ActiveQuests.Any(quest => quest.Data == treat);

    public bool SellsClothes => Costumes.Any();
    public bool IsHairdresser => SellsClothes && Costumes.All(static costume => costume.type == CostumeType.Hair);

    public override string ToString() => name;

    private IEnumerable<CostumeData> Costumes => entries.SelectMany(static entry => entry.AllCostumes);

    internal static IEnumerable<(string Field, string Fault)> FaultsOf(Shop shop)
    {
        if (shop.randomPickOther.Contains(shop)) yield return (nameof(randomPickOther), "must be others: nobody is his own neighbour");
        if (shop.randomPickOther is [] && shop.entries.Any(static entry => entry.randomPickSlotCount > 0))
        {
            yield return (nameof(randomPickOther), "must say where the things come from that an entry picks");
        }
    }

    public sealed class Entry
    {
        /// <summary>If there is one, it decides whether this is for her, whatever the keeper thinks of her.</summary>
        public Rule? rule { get; init; }
        public ItemData[] items { get; init; } = [];
        public CostumeData[] costumes { get; init; } = [];

        /// <summary>All their pieces.</summary>
        public Outfit[] outfits { get; init; } = [];

        /// <summary>One of these a day, by chance.</summary>
        public ItemData[] randomPerDay { get; init; } = [];

        /// <summary>
        /// So many things a day that the neighbours have, too. The first entry with such things takes what they sell to everybody,
        /// the second what they keep for their friends, and so forth.
        /// </summary>
        public int randomPickSlotCount { get; init; }

        internal IEnumerable<CostumeData> AllCostumes => costumes.Concat(outfits.SelectMany(static outfit => outfit.costumes));
    }
}

public enum Awning { Red, Lagoon, Indigo, Rose, Leaf }

/// <summary>What a keeper says in passing while she looks at his goods.</summary>
public sealed class KeeperLines
{
    // Welcomes. Whoever is shut in the evening has none for it.
    public Wording morning { get; init; }
    public Wording noon { get; init; }
    public Wording afternoon { get; init; }
    public Wording evening { get; init; }

    /// <summary>He has a present for her.</summary>
    public Wording gift { get; init; }

    /// <summary>She has too little for it.</summary>
    public Wording poor { get; init; }

    /// <summary>Her bag has no room for what she has bought.</summary>
    public Wording full { get; init; }
    public Wording thanks { get; init; }

    /// <summary>She leaves without buying.</summary>
    public Wording nothing { get; init; }

    /// <summary>She has sold him something.</summary>
    public Wording sells { get; init; }

    /// <summary>He does not buy the only rod that she has.</summary>
    public Wording onlyRod { get; init; }

    public Wording Welcome(DayPhase phase) => phase switch
    {
        DayPhase.Morning => morning,
        DayPhase.Noon => noon,
        DayPhase.Evening when evening != default => evening,
        _ => afternoon,
    };
}
