using economy;
using player;
using userInterface;

namespace screens;

/// <summary>One of the ways to pay for a training. It is pale while she cannot, but still says why when it is pressed.</summary>
internal sealed class PayButton : UIButton
{
    private const float PaleOpacity = 0.7f;

    /// <param name="kit">What it is made of.</param>
    /// <param name="words">How hard she trains, or what she does for it.</param>
    /// <param name="training">What she trains.</param>
    /// <param name="act">What she gets for it.</param>
    /// <param name="price">What she pays. Where that is nothing, she watches an advertisement.</param>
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
