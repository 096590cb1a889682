using economy;

namespace item;

/// <summary>What a shop buys from her.</summary>
public interface ISellable
{
    /// <summary>What one costs in a shop.</summary>
    CurrencyAmounts Price { get; }
}
