/*
 * Shows one ware on a shelf and passes a tap on it, together with the slot itself, to a callback.
 * The constructor arranges the elements of a WareView, and Set fills them or hides the slot. Set
 * can be called again with another ware, as Shelf does whenever it shows new goods.
 */
using System.Numerics;
using userInterface;

namespace screens;

/// <summary>A slot on a shelf, with a ware and its price. A tap asks whether to buy it.</summary>
internal sealed class ShopSlot : UIButton
{
    public const float FixedWidth = 240, FixedHeight = 240;

    private const float GapBetweenNames = 10;

    // Leaves room for two lines of the name above.
    private const float PriceScale = 0.86f;

    private readonly WareView _wareView;
    private readonly FurnitureUseIcon _useIcon;
    /// <summary>
    /// Null while the slot is hidden, that is, before the first Set with a ware or after Set(null).
    /// </summary>
    private Ware? _ware;

    public ShopSlot(UITheme theme, Action<ShopSlot, Ware> askToBuy)
    {
        TextStyle small = theme.Style("small") with { Size = 28, LineHeight = 30 };
        _wareView = new WareView(theme, small)
        {
            Icon = { X = 74, Y = 4, Width = 92, Height = 92 },
            Lock = { X = 128, Y = 34 },
            Name = { MaxWidth = FixedWidth - GapBetweenNames },
            Price = { Spacing = 8, Scale = new Vector2(PriceScale) },
        };
        _useIcon = new FurnitureUseIcon(theme) { X = 14, Y = 12 };
        Width = FixedWidth;
        Height = FixedHeight;
        Align = Anchor.TopLeft;
        Sound = ButtonSound.None;
        Look = UITheme.ShelfLook;
        // Reads the ware at the tap, not at construction, when there is none yet. It relies on a
        // slot without a ware being hidden.
        Clicked = () => askToBuy(this, _ware!);
        Children =
        [
            _useIcon,
            _wareView.Icon,
            _wareView.Lock,
            CreateLine(y: 116, _wareView.Name),
            CreateLine(y: 175, _wareView.RequiredHearts, _wareView.Tag, _wareView.Price),
        ];
    }

    public void Set(Ware? ware)
    {
        IsVisible = ware is not null;
        _ware = ware;
        if (ware is null) return;

        Name = ware.Name;
        _wareView.Show(ware);
        // The cast gives null for a garment, so only an item can supply a use icon.
        _useIcon.Show((ware as Ware.ItemWare)?.Item);
        // Must follow the WareView's Show, which sets the opacity copied here. For a locked ware,
        // both icons get 0.45.
        _useIcon.Opacity = _wareView.Icon.Opacity;
    }

    private static Element CreateLine(float y, params Element[] children) =>
        new() { Y = y, Width = FixedWidth, Height = 60, Align = Anchor.Center, Children = children };
}
