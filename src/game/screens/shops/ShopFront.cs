using economy;
using userInterface;

namespace screens;

/// <summary>The front of a shop: an awning over the goods, and on it what there is.</summary>
internal abstract class ShopFront : Panel
{
    private readonly Kit _kit;

    protected ShopFront(Kit kit) : base(kit)
    {
        _kit = kit;
        Padding = default;
    }

    /// <summary>The awning hangs over the upper edge of the goods.</summary>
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
