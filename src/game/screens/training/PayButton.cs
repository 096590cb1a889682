using userInterface;

namespace screens;

/// <summary>One of the ways to pay for a training. It is pale while she cannot, but still says why when it is pressed.</summary>
internal sealed class PayButton : UIButton
{
    private const float PaleOpacity = 0.7f;

    private readonly PriceTag? _price;

    /// <param name="kit">What it is made of.</param>
    /// <param name="words">What she does.</param>
    /// <param name="pay">What she gives for it, if it is something that she has.</param>
    /// <param name="more">What there is to know of it, below.</param>
    /// <param name="isMain">The one that is turmeric.</param>
    public PayButton(Kit kit, string words, Element pay, Label? more = null, bool isMain = false)
    {
        _price = pay as PriceTag;
        Width = 336;
        Height = 236;
        Sound = ButtonSound.None;
        Look = kit.Look(isMain ? "button-main" : "button-second");
        (pay.Anchor, pay.Y) = (Anchor.Top, more is null ? 108 : pay is PriceTag ? 80 : 74);
        Children = [new Label(words, kit.Text("answer") with { Size = 32 }) { Anchor = Anchor.Top, Y = 27, Wraps = false }, pay];
        if (more is null) return;

        (more.Anchor, more.Y) = (Anchor.Top, 158);
        Add(more);
    }

    public void Refresh(int cost, bool isMet, bool canTrain)
    {
        _price?.Show(cost, isMet);
        Opacity = isMet && canTrain ? 1 : PaleOpacity;
    }
}
