using economy;

namespace item;

/// <summary>What a shop buys from her.</summary>
public interface ISellable
{
    /// <summary>What one costs in a shop.</summary>
    CurrencyAmounts Price { get; }

    /// <summary>The coins that she gets for one: half of what it costs, rounded down, but at least 1. Tickets never come back.</summary>
    int SellPrice => Math.Max(1, Price.Money / 2);
}
