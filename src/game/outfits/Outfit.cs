using economy;
using item;
using localization;

namespace outfit;

/// <summary>Pieces that belong together. She owns it as soon as she owns them all.</summary>
public sealed class Outfit : ISellable
{
    /// <summary>What saves know it by.</summary>
    public required string name { get; init; }

    /// <summary>What the player reads.</summary>
    public required Wording outfitName { get; init; }

    /// <summary>One piece of a type at most. They are put on in this order.</summary>
    public required IReadOnlyList<CostumeData> costumes { get; init; }

    /// <summary>No more and no less than its pieces.</summary>
    public CurrencyAmounts Price =>
        new(costumes.Sum(static costume => costume.price.Coin), costumes.Sum(static costume => costume.price.Ticket));

    public override string ToString() => name;
}
