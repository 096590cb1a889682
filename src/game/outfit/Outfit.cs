using economy;
using item;
using localization;

namespace outfit;

/// <summary>
/// A set of matching clothes, as authored in <c>content/outfits</c>. The player owns an outfit as soon as all its pieces are in the
/// wardrobe.
/// </summary>
public sealed class Outfit : ISellable
{
    /// <summary>Name used in saves.</summary>
    public required string name { get; init; }

    /// <summary>Name shown to the player.</summary>
    public required BilingualText outfitName { get; init; }

    /// <summary>At most one piece for each slot, in the order in which they are put on.</summary>
    public required IReadOnlyList<CostumeData> costumes { get; init; }

    /// <summary>Sum of the prices of all pieces.</summary>
    public CurrencyAmounts Price =>
        new(costumes.Sum(static costume => costume.price.Coin), costumes.Sum(static costume => costume.price.Ticket));

    public override string ToString() => name;
}
