using economy;
using localization;

namespace item;

/// <summary>Something that can be owned, as authors wrote it down: a file or an entry of <c>content/items</c>.</summary>
public class ItemData : IEquatable<ItemData>
{
    // A meal fills her for a day at most.
    private const int MostEnergy = 100;

    /// <summary>What the content calls it.</summary>
    public required string name { get; init; }
    public required int id { get; init; }
    public required Picture icon { get; init; }

    /// <summary>What becomes of it when she cooks it: three pieces side by side. Only what goes into a dish has them.</summary>
    public Picture? inPan { get; init; }
    public required Wording itemName { get; init; }
    public required Wording itemDescription { get; init; }
    public ItemType type { get; init; }

    /// <summary>What eating one piece gives.</summary>
    public int energyGain
    {
        get;
        init => field = value is >= 0 and <= MostEnergy ? value : throw new FormatException($"must be from 0 to {MostEnergy}, not {value}");
    }

    /// <summary>What one piece costs, in whatever shop.</summary>
    public CurrencyAmounts price
    {
        get;
        init => field = value is { Money: >= 0, Ticket: >= 0 } ? value : throw new FormatException("must not be below 0");
    }

    /// <summary>How many pieces one slot holds.</summary>
    public int maxStack
    {
        get;
        init => field = value > 0 ? value : throw new FormatException($"must be at least 1, not {value}");
    } = 10;

    /// <summary>What the player reads.</summary>
    public string Name => itemName;
    public string Description => itemDescription;

    /// <summary>What authors must mend in it. Recipes ask for anything of a kind, so all that grows or swims can be cooked.</summary>
    public static IEnumerable<(string Field, string Fault)> FaultsOf(ItemData item)
    {
        bool isRawFood = item.type is >= ItemType.SeafoodKecil and <= ItemType.Sayur;
        if (isRawFood && item.inPan is null) yield return ("inPan", "is missing: it can be cooked");
    }

    public bool Equals(ItemData? other) => other is not null && GetType() == other.GetType() && id == other.id;
    public override bool Equals(object? other) => Equals(other as ItemData);
    public override int GetHashCode() => id;
    public static bool operator ==(ItemData? a, ItemData? b) => a?.id == b?.id;
    public static bool operator !=(ItemData? a, ItemData? b) => !(a == b);

    public override string ToString() => name;
}
