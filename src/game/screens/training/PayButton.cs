using economy;
using player;
using userInterface;

namespace screens;

/// <summary>
/// Button for one of the ways to pay for a training. If the player can't use it, it is paler, but still says why when pressed.
/// </summary>
internal sealed class PayButton : UIButton
{
    private const float PaleOpacity = 0.7f;

    /// <param name="theme">The UI theme.</param>
    /// <param name="label">The label: how intensive the training is, or what the player does for it.</param>
    /// <param name="training">The training.</param>
    /// <param name="session">Costs and effects of one session.</param>
    /// <param name="price">The price. If it is 0, the player watches an advertisement.</param>
    public PayButton(UITheme theme, string label, Training training, ActEntry session, Price price)
    {
        (Session, Price) = (session, price);
        Width = 336;
        Height = 236;
        Sound = ButtonSound.None;
        Look = theme.Look(price.Coin > 0 ? "button-main" : "button-second");
        Shortcut = price.Coin > 0 ? Key.Enter : null;
        Opacity = price.CanAfford() && !Training.IsTooTiredFor(session) ? 1 : PaleOpacity;
        Element priceElement = price == default ? CreateAdvertisementIcon(theme) : CreatePriceTag(theme, price);
        (priceElement.Anchor, priceElement.Y) = (Anchor.Top, price == default ? 74 : 80);
        Children =
        [
            new Label(label, theme.Text("answer") with { Size = 30 }) { Anchor = Anchor.Top, Y = 27, Wraps = false },
            priceElement,
            new SessionGainView(theme, training, session) { Y = 156 },
        ];
    }

    public ActEntry Session { get; }
    public Price Price { get; }

    private static PriceTag CreatePriceTag(UITheme theme, Price price)
    {
        var tag = new PriceTag(theme, 0, price.Coin > 0 ? "coin" : "ticket") { Width = 128 };
        tag.Show(Math.Max(price.Coin, price.Ticket), price.CanAfford());
        return tag;
    }

    private static Image CreateAdvertisementIcon(UITheme theme) =>
        new(theme.Stage.Pictures.Get("items/advertisement")) { Width = 72, Height = 72 };
}
