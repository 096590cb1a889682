/*
 * Draws one row of a clothes shop with a fixed set of slots that Show refills, so the list in
 * ClothesShopFront can reuse a rail for other goods.
 */
using userInterface;

namespace screens;

/// <summary>A row of up to four garments, on hangers or on a shelf.</summary>
internal sealed class ClothesRail : Element
{
    public const int SlotCount = 4;
    public const float FixedWidth = 992, FixedHeight = GarmentSlot.FixedHeight;

    // How far the rail sticks out at the left.
    private const float LeftMargin = 8;

    private readonly UITheme _theme;
    private readonly Image _background = new() { Width = FixedWidth, Height = 160 };
    private readonly GarmentSlot[] _slots;

    public ClothesRail(UITheme theme, Action<Ware.Garment> onSelect, Action<Element, Ware.Garment> askToBuy)
    {
        _theme = theme;
        // Slot i starts at 8 + i slot widths.
        _slots = [.. Enumerable.Range(0, SlotCount)
            .Select(i => new GarmentSlot(theme, onSelect, askToBuy) { X = LeftMargin + i * GarmentSlot.FixedWidth })];
        Children = [_background, .. _slots];
    }

    public void Show(Goods goods)
    {
        _background.Source = _theme.Picture(goods.IsHanging ? "rail" : "shelf");
        // Goes through all slots, even with fewer offers, so that none keeps a garment from an
        // earlier row.
        for (int i = 0; i < SlotCount; i++) _slots[i].Show(goods.Offers.ElementAtOrDefault(i), goods.IsHanging);
    }

    /// <summary>
    /// Offers after the fourth aren't shown; ClothesShopFront splits them into chunks of SlotCount.
    /// </summary>
    public sealed record Goods(IReadOnlyList<GarmentSlot.Offer> Offers, bool IsHanging);
}
