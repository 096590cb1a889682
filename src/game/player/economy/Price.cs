using actor;
using core;
using player;

namespace economy;

/// <summary>
/// Price in coins and tickets, for example of clothes, a ride or an answer in a dialogue. As text, it has the icons of both.
/// </summary>
public readonly record struct Price(int Coin = 0, int Ticket = 0)
{
    /// <summary>
    /// Returns one of several equal parts of a price, rounded up so that they never add up to less. Not used by the game.
    /// </summary>
    public static Price Divide(Price price, int parts) => new(DivideRoundingUp(price.Coin, parts), DivideRoundingUp(price.Ticket, parts));

    /// <summary>Whether the player has enough. Always true for a price of 0.</summary>
    public bool CanAfford() =>
        this == default || (GLOBAL.Player.GetCurrency(Currency.Money) >= Coin && GLOBAL.Player.GetCurrency(Currency.Ticket) >= Ticket);

    /// <summary>Takes the price out of the wallet. The caller must have checked that the player has enough.</summary>
    public void Pay() => SystemLocator.EconomySystem.Pay(this);

    public override string ToString() => (Coin, Ticket) switch
    {
        (0, 0) => GLOBAL.Free,
        (_, 0) => $"{Currency.Money.CurrencySpriteTag()}{Coin}",
        (0, _) => $"{Currency.Ticket.CurrencySpriteTag()}{Ticket}",
        _ => $"{Currency.Money.CurrencySpriteTag()}{Coin} {Currency.Ticket.CurrencySpriteTag()}{Ticket}",
    };

    public static implicit operator string(Price price) => price.ToString();

    private static int DivideRoundingUp(int amount, int parts) => amount > 0 ? (amount + parts - 1) / parts : amount;
}
