using core;
using economy;
using userInterface;

namespace player;

/// <summary>Shows the player's coins and tickets, in the HUD, in shops and at trainings.</summary>
public sealed class WalletView : Element
{
    private readonly Chip _coins;
    private readonly Chip _tickets;

    public WalletView(UITheme theme)
    {
        _coins = new Chip(theme, "coin") { Name = "coins", Anchor = Anchor.TopRight, X = -236, Y = 32, Width = 228 };
        _tickets = new Chip(theme, "ticket") { Name = "tickets", Anchor = Anchor.TopRight, X = -28, Y = 32, Width = 184 };
        Width = Length.Fill;
        Children = [_coins, _tickets];
        // Before the first frame: later changes are animated.
        Refresh();
    }

    private static EconomySystem Economy => SystemLocator.EconomySystem;

    public void Refresh()
    {
        _coins.Amount = Economy.GetCurrency(Currency.Money);
        _tickets.Amount = Economy.GetCurrency(Currency.Ticket);
    }
}
