using economy;
using player;
using userInterface;

namespace screens;

/// <summary>One of the ways to pay for a training. It is pale while she cannot, but still says why when it is pressed.</summary>
internal sealed class PayButton : UIButton
{
    private const float PaleOpacity = 0.7f;

    /// <param name="kit">What it is made of.</param>
    /// <param name="words">How hard she trains.</param>
    /// <param name="act">What she gets for it.</param>
    /// <param name="price">What she pays. Where that is nothing, she watches an advertisement.</param>
    /// <param name="note">What else there is to know of it.</param>
    public PayButton(Kit kit, string words, ActEntry act, Price price, Label? note = null)
    {
        (Act, Price) = (act, price);
        Width = 336;
        Height = 236;
        Sound = ButtonSound.None;
        Look = kit.Look(price.Coin > 0 ? "button-main" : "button-second");
        Shortcut = price.Coin > 0 ? Key.Enter : null;
        Opacity = price.CanAfford() && !Training.IsTooTiredFor(act) ? 1 : PaleOpacity;
        Element asked = price == default ? Poster(kit, act.gain) : Tag(kit, price);
        (asked.Anchor, asked.Y) = (Anchor.Top, note is null ? 108 : price == default ? 74 : 80);
        Children = [new Label(words, kit.Text("answer") with { Size = 32 }) { Anchor = Anchor.Top, Y = 27, Wraps = false }, asked];
        if (note is null) return;

        (note.Anchor, note.Y) = (Anchor.Top, 158);
        Add(note);
    }

    public ActEntry Act { get; }
    public Price Price { get; }

    private static PriceTag Tag(Kit kit, Price price)
    {
        var tag = new PriceTag(kit, 0, price.Coin > 0 ? "coin" : "ticket") { Width = 128 };
        tag.Show(Math.Max(price.Coin, price.Ticket), price.CanAfford());
        return tag;
    }

    /// <summary>Who watches instead of paying learns less, and sees it before.</summary>
    private static Row Poster(Kit kit, int gain) => new()
    {
        Spacing = 16,
        Align = Anchor.Left,
        Children =
        [
            new Image(kit.Stage.Pictures.Get("items/advertisement")) { Width = 72, Height = 72 },
            new GainLabel(kit, size: 34) { Amount = gain },
        ],
    };
}
