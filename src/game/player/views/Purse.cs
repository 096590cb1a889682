using core;
using economy;
using userInterface;

namespace player;

/// <summary>Her coins and tickets, at the same place in the village and in a shop.</summary>
public sealed class Purse : Element
{
    private readonly Chip _coins;
    private readonly Chip _tickets;

    public Purse(Kit kit)
    {
        _coins = new Chip(kit, "coin") { Name = "coins", Anchor = Anchor.TopRight, X = -236, Y = 32, Width = 228 };
        _tickets = new Chip(kit, "ticket") { Name = "tickets", Anchor = Anchor.TopRight, X = -28, Y = 32, Width = 184 };
        Width = Length.Fill;
        Children = [_coins, _tickets];
        Refresh(); // before it is seen: only what changes then runs to its new number
    }

    private static EconomySystem Economy => SystemLocator.EconomySystem;

    public void Refresh() => (_coins.Amount, _tickets.Amount) = (Economy.GetCurrency(Currency.Money), Economy.GetCurrency(Currency.Ticket));
}
