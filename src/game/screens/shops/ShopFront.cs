using economy;
using userInterface;

namespace screens;

/// <summary>Base class of the panels that show a shop's goods: adds an awning and a title.</summary>
internal abstract class ShopFront : Panel
{
    private readonly Kit _kit;

    protected ShopFront(Kit kit) : base(kit)
    {
        _kit = kit;
        Padding = default;
    }

    /// <summary>Fills the panel. The awning is drawn over the upper edge of the goods.</summary>
    protected void Furnish(Awning awning, string title, CloseButton close, params ReadOnlySpan<Element> goods)
    {
        string cloth = awning == Awning.Red ? "awning" : $"awning-{awning.ToString().ToLowerInvariant()}";
        Children =
        [
            .. goods,
            new Image(_kit.Piece(cloth)) { X = -24, Y = -8, Width = 1168 },
            new Image(_kit.Piece("title-sign"))
            {
                Anchor = Anchor.Top,
                Y = -16,
                Padding = _kit.Inside("title-sign"),
                Align = Anchor.Middle,
                Children = [new Label(title, _kit.Text("titleIndigo"))],
            },
            close,
        ];
    }
}
