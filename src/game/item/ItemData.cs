using economy;
using localization;

namespace item;

/// <summary>A kind of item, as authored in <c>content/items</c>.</summary>
public class ItemData : IEquatable<ItemData>
{
    // Limit for energyGain: about the energy of a whole day.
    private const int MaxEnergy = 100;

    /// <summary>Name used in content files.</summary>
    public required string name { get; init; }
    public required int id { get; init; }
    public required Picture icon { get; init; }

    /// <summary>Picture of three pieces in the pan. Only ingredients have one.</summary>
    public Picture? inPan { get; init; }
    public required BilingualText itemName { get; init; }
    public required BilingualText itemDescription { get; init; }
    public ItemType type { get; init; }

    /// <summary>Energy that the player gains by eating one.</summary>
    public int energyGain
    {
        get;
        init => field = value is >= 0 and <= MaxEnergy ? value : throw new FormatException($"must be from 0 to {MaxEnergy}, not {value}");
    }

    /// <summary>Price of one, the same in all shops.</summary>
    public CurrencyAmounts price
    {
        get;
        init => field = value is { Money: >= 0, Ticket: >= 0 } ? value : throw new FormatException("must not be below 0");
    }

    public int maxStack
    {
        get;
        init => field = value > 0 ? value : throw new FormatException($"must be at least 1, not {value}");
    } = 10;

    /// <summary>Name shown to the player.</summary>
    public string Name => itemName;
    public string Description => itemDescription;

    /// <summary>Content check: raw food needs a picture for the pan, since recipes accept any item of its type.</summary>
    public static IEnumerable<(string Field, string Fault)> Validate(ItemData item)
    {
        bool isRawFood = item.type is >= ItemType.SeafoodKecil and <= ItemType.Sayur;
        if (isRawFood && item.inPan is null) yield return ("inPan", "is missing: food that can be cooked needs one");
    }

    public bool Equals(ItemData? other) => other is not null && GetType() == other.GetType() && id == other.id;
    public override bool Equals(object? other) => Equals(other as ItemData);
    public override int GetHashCode() => id;
    public static bool operator ==(ItemData? a, ItemData? b) => a?.id == b?.id;
    public static bool operator !=(ItemData? a, ItemData? b) => !(a == b);

    public override string ToString() => name;
}
