using economy;
using userInterface;

namespace screens;

/// <summary>Offers the membership card of the library, with its price on a button.</summary>
internal sealed class LibraryOffer : Element
{
    private const float PaleOpacity = 0.5f;

    public LibraryOffer(UITheme theme, Price price, Action<Element> join)
    {
        Width = Length.Fill;
        Children =
        [
            new LibraryCard(theme) { Anchor = Anchor.Top, Y = 52 },
            new Label(TrainingTexts.CardBenefit, theme.Style("small")) { Anchor = Anchor.Top, Y = 467 },
            CreateJoinButton(theme, price, join),
        ];
    }

    private static UIButton CreateJoinButton(UITheme theme, Price price, Action<Element> join)
    {
        var tag = new PriceTag(theme, 0) { Width = 152 };
        tag.Show(price.Coin, price.CanAfford());
        var button = new UIButton
        {
            Name = "join",
            Shortcut = Key.Enter,
            Anchor = Anchor.Top,
            Y = 548,
            Width = 416,
            Height = 120,
            Sound = ButtonSound.None,
            Look = theme.Look("button-main"),
            Padding = new Edges(0, 0, 0, 12),
            Opacity = price.CanAfford() ? 1 : PaleOpacity,
            Children =
            [
                new Row { Spacing = 32, Align = Anchor.Left, Children = [new Label(TrainingTexts.Join, theme.Style("button")), tag] },
            ],
        };
        button.Clicked = () => join(button);
        return button;
    }
}
