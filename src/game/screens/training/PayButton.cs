using economy;
using player;
using userInterface;

namespace screens;

/// <summary>
/// Button for one of the ways to pay for a training: coins, tickets, or, without a price, an advertisement. The button is paler if the
/// player can't use it, but can still be pressed, so that the teacher says why.
/// </summary>
internal sealed class PayButton : UIButton
{
    private const float PaleOpacity = 0.7f;

    public PayButton(UITheme theme, string label, Training training, ActEntry session, Price price)
    {
        Session = session;
        Price = price;
        Width = 336;
        Height = 236;
        Sound = ButtonSound.None;
        Look = theme.Look(price.Coin > 0 ? "button-main" : "button-second");
        Shortcut = price.Coin > 0 ? Key.Enter : null;
        Opacity = price.CanAfford() && !Training.IsTooTiredFor(session) ? 1 : PaleOpacity;
        Children =
        [
            new Label(label, theme.Style("answer") with { Size = 30 }) { Anchor = Anchor.Top, Y = 27, Wraps = false },
            price == default ? CreateAdvertisementIcon(theme) : CreatePriceTag(theme, price),
            new SessionGainView(theme, training, session) { Y = 156 },
        ];
    }

    public ActEntry Session { get; }
    public Price Price { get; }

    private static PriceTag CreatePriceTag(UITheme theme, Price price)
    {
        var tag = new PriceTag(theme, 0, price.Coin > 0 ? "coin" : "ticket") { Anchor = Anchor.Top, Y = 80, Width = 128 };
        tag.Show(Math.Max(price.Coin, price.Ticket), price.CanAfford());
        return tag;
    }

    private static Image CreateAdvertisementIcon(UITheme theme) =>
        new(theme.Stage.Pictures.Get("items/advertisement")) { Anchor = Anchor.Top, Y = 74, Width = 72, Height = 72 };
}
