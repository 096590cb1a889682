using actor;
using core;
using economy;
using outfit;
using userInterface;

namespace screens;

/// <summary>The card of the library, with her name on it already.</summary>
internal sealed class LibraryOffer : Element
{
    private const float PaleOpacity = 0.5f;

    /// <param name="kit">What it is made of.</param>
    /// <param name="price">What it costs.</param>
    /// <param name="join">She would like to have it, and has pressed this button.</param>
    public LibraryOffer(Kit kit, Price price, Action<Element> join)
    {
        var tag = new PriceTag(kit, 0) { Width = 152 };
        tag.Show(price.Coin, price.CanAfford());
        var button = new UIButton
        {
            Name = "join",
            Anchor = Anchor.Top,
            Y = 548,
            Width = 416,
            Height = 120,
            Sound = ButtonSound.None,
            Look = kit.Look("button-main"),
            Padding = new Edges(0, 0, 0, 12),
            Opacity = price.CanAfford() ? 1 : PaleOpacity,
            Children =
            [
                new Row { Spacing = 32, Align = Anchor.Left, Children = [new Label(TrainingTexts.Join, kit.Text("button")), tag] },
            ],
        };
        button.Clicked = () => join(button);
        Width = Length.Fill;
        Children =
        [
            new Image(kit.Piece("library-card"))
            {
                Anchor = Anchor.Top,
                Y = 52,
                Children =
                [
                    new Label(TrainingTexts.Library, kit.Text("answer") with { Size = 36, Color = kit.Color("paper") })
                    {
                        Anchor = Anchor.Top,
                        Y = 33,
                        Wraps = false,
                    },
                    new Image(PlayerAvatarView.Head) { X = 44, Y = 130, Width = 152, Height = 152 },
                    new Label(GLOBAL.Player.Name, kit.Text("signature")) { X = 232, Y = 164, Wraps = false, IsLiteral = true },
                    new Label(TrainingTexts.Member, kit.Text("small") with { Size = 28, Color = kit.Color("second") }) { X = 232, Y = 255 },
                    new Element
                    {
                        X = 440,
                        Y = 270,
                        Width = 160,
                        Height = 60,
                        Angle = -12,
                        Opacity = 0.8f,
                        Align = Anchor.Middle,
                        Children = [new Label(TrainingTexts.Hush, kit.Text("name") with { Size = 40, Color = kit.Color("refused") })],
                    },
                ],
            },
            new Label(TrainingTexts.CardIsFor, kit.Text("small")) { Anchor = Anchor.Top, Y = 467 },
            button,
        ];
    }
}
