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

    /// <param name="kit">The UI theme.</param>
    /// <param name="words">The label: how intensive the training is, or what the player does for it.</param>
    /// <param name="training">The training.</param>
    /// <param name="act">Its effects.</param>
    /// <param name="price">The price. If it is 0, the player watches an advertisement.</param>
    public PayButton(Kit kit, string words, Training training, ActEntry act, Price price)
    {
        (Act, Price) = (act, price);
        Width = 336;
        Height = 236;
        Sound = ButtonSound.None;
        Look = kit.Look(price.Coin > 0 ? "button-main" : "button-second");
        Shortcut = price.Coin > 0 ? Key.Enter : null;
        Opacity = price.CanAfford() && !Training.IsTooTiredFor(act) ? 1 : PaleOpacity;
        Element asked = price == default ? Poster(kit) : Tag(kit, price);
        (asked.Anchor, asked.Y) = (Anchor.Top, price == default ? 74 : 80);
        Children =
        [
            new Label(words, kit.Text("answer") with { Size = 30 }) { Anchor = Anchor.Top, Y = 27, Wraps = false },
            asked,
            new RunGain(kit, training, act) { Y = 156 },
        ];
    }

    public ActEntry Act { get; }
    public Price Price { get; }

    private static PriceTag Tag(Kit kit, Price price)
    {
        var tag = new PriceTag(kit, 0, price.Coin > 0 ? "coin" : "ticket") { Width = 128 };
        tag.Show(Math.Max(price.Coin, price.Ticket), price.CanAfford());
        return tag;
    }

    private static Image Poster(Kit kit) => new(kit.Stage.Pictures.Get("items/advertisement")) { Width = 72, Height = 72 };
}
