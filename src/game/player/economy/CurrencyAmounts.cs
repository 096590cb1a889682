namespace economy;

/// <summary>What the player pays with: coins, and the rarer tickets.</summary>
public enum Currency { Money, Ticket }

/// <summary>An amount of each currency, for prices and the player's wallet.</summary>
public readonly record struct CurrencyAmounts(int Money = 0, int Ticket = 0)
{
    public int Get(Currency currency) => currency switch
    {
        Currency.Money => Money,
        Currency.Ticket => Ticket,
        _ => throw new ArgumentOutOfRangeException(nameof(currency), currency, null),
    };

    public Price ToPrice() => new(Money, Ticket);

    /// <summary>Calls the handler for each currency, even if its amount is 0. Not used by the game.</summary>
    public void ForEach(Action<Currency, int> handler)
    {
        handler(Currency.Money, Money);
        handler(Currency.Ticket, Ticket);
    }
}
