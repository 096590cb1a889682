namespace economy;

/// <summary>What she pays with: coins, and the rarer tickets.</summary>
public enum Currency { Money, Ticket }

/// <summary>So much of each currency: what a thing costs, or what she carries.</summary>
public readonly record struct CurrencyAmounts(int Money = 0, int Ticket = 0)
{
    public int Get(Currency currency) => currency switch
    {
        Currency.Money => Money,
        Currency.Ticket => Ticket,
        _ => throw new ArgumentOutOfRangeException(nameof(currency), currency, null),
    };

    /// <summary>Also for a currency of which there is nothing.</summary>
    public void ForEach(Action<Currency, int> handler)
    {
        handler(Currency.Money, Money);
        handler(Currency.Ticket, Ticket);
    }
}
