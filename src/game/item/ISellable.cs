using economy;

namespace item;

/// <summary>Something with a price in shops. Shops also buy such items from the player, except for special ones.</summary>
public interface ISellable
{
    /// <summary>Price of one in a shop.</summary>
    CurrencyAmounts Price { get; }

    /// <summary>Coins that the player gets for one: half the price, rounded down, but at least 1. Tickets aren't refunded.</summary>
    int SellPrice => Math.Max(1, Price.Money / 2);
}
