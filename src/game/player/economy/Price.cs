using actor;
using core;
using player;

namespace economy;

/// <summary>What clothes cost. She reads it with the signs of coins and tickets.</summary>
public readonly record struct Price(int Coin = 0, int Ticket = 0)
{
    /// <summary>Split into parts, each rounded up: whoever shares a price never pays too little.</summary>
    public static Price Divide(Price price, int parts) => new(Share(price.Coin, parts), Share(price.Ticket, parts));

    /// <summary>Whether she has so much. What costs nothing, everybody can afford.</summary>
    public bool CanAfford() =>
        this == default || (GLOBAL.Player.GetCurrency(Currency.Money) >= Coin && GLOBAL.Player.GetCurrency(Currency.Ticket) >= Ticket);

    /// <summary>Takes it out of her purse. Whether she has so much must have been asked before.</summary>
    public void Pay() => SystemLocator.EconomySystem.Pay(this);

    public override string ToString() => (Coin, Ticket) switch
    {
        (0, 0) => GLOBAL.Free,
        (_, 0) => $"{Currency.Money.CurrencySpriteTag()}{Coin}",
        (0, _) => $"{Currency.Ticket.CurrencySpriteTag()}{Ticket}",
        _ => $"{Currency.Money.CurrencySpriteTag()}{Coin} {Currency.Ticket.CurrencySpriteTag()}{Ticket}",
    };

    public static implicit operator string(Price price) => price.ToString();

    private static int Share(int amount, int parts) => amount > 0 ? (int)MathF.Ceiling((float)amount / parts) : amount;
}
