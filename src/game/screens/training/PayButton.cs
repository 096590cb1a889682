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
    /// <param name="words">The label: how intensive the training is, or what the player does for it.</param>
    /// <param name="training">The training.</param>
    /// <param name="act">Costs and effects of one session.</param>
    /// <param name="price">The price. If it is 0, the player watches an advertisement.</param>
    public PayButton(UITheme theme, string words, Training training, ActEntry act, Price price)
    {
        (Act, Price) = (act, price);
        Width = 336;
        Height = 236;
        Sound = ButtonSound.None;
        Look = theme.Look(price.Coin > 0 ? "button-main" : "button-second");
        Shortcut = price.Coin > 0 ? Key.Enter : null;
        Opacity = price.CanAfford() && !Training.IsTooTiredFor(act) ? 1 : PaleOpacity;
        Element asked = price == default ? Poster(theme) : Tag(theme, price);
        (asked.Anchor, asked.Y) = (Anchor.Top, price == default ? 74 : 80);
        Children =
        [
            new Label(words, theme.Text("answer") with { Size = 30 }) { Anchor = Anchor.Top, Y = 27, Wraps = false },
            asked,
            new RunGain(theme, training, act) { Y = 156 },
        ];
    }

    public ActEntry Act { get; }
    public Price Price { get; }

    private static PriceTag Tag(UITheme theme, Price price)
    {
        var tag = new PriceTag(theme, 0, price.Coin > 0 ? "coin" : "ticket") { Width = 128 };
        tag.Show(Math.Max(price.Coin, price.Ticket), price.CanAfford());
        return tag;
    }

    private static Image Poster(UITheme theme) => new(theme.Stage.Pictures.Get("items/advertisement")) { Width = 72, Height = 72 };
}
