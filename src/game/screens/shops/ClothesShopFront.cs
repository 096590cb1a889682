using economy;
using outfit;
using userInterface;

namespace screens;

/// <summary>The goods of a clothes shop, on rails and shelves, with a tab for each category.</summary>
internal sealed class ClothesShopFront : ShopFront
{
    // Number of rails that are visible at once. Empty ones fill the space.
    private const int MinRails = 2;

    private readonly VirtualList<ClothesRail.Goods, ClothesRail> _rails;

    // Show where to scroll to the tutorial's garment.
    private readonly TapHint _upArrow, _downArrow;

    public ClothesShopFront(UITheme theme, Shop shop, CostumeTabs tabs, Func<ClothesRail> createRail, Action onClose) : base(theme)
    {
        _rails = new VirtualList<ClothesRail.Goods, ClothesRail>(createRail, static (rail, goods) => rail.Show(goods))
        {
            X = 40,
            Y = 244,
            Padding = new Edges(0, 12, 0, 0), // room for the selection ring
            Width = ClothesRail.FixedWidth,
            Height = 608,
            RowHeight = ClothesRail.FixedHeight,
        };
        Tabs = tabs;
        (tabs.X, tabs.Y) = (48, 148);
        _upArrow = new TapHint(theme) { X = 512, Y = 252, Angle = 90, IsVisible = false };
        _downArrow = new TapHint(theme) { X = 512, Y = 800, IsVisible = false };
        string title = shop.IsHairdresser ? ShopTexts.Haircuts : ShopTexts.Clothes;
        SetContents(shop.awning, title, new CloseButton(theme, onClose) { Name = "close" },
            new Card(theme, isPage: true) { X = 24, Y = 236, Width = 1072, Height = 628 },
            tabs, // drawn over their page
            _rails,
            new Scroller(theme, _rails) { X = 1050, Y = 260, Height = 580 },
            _upArrow, _downArrow);
    }

    public CostumeTabs Tabs { get; }

    public void Show(IEnumerable<GarmentSlot.Offer> offers)
    {
        bool isHanging = Tabs.Category is CostumeCategory.Baju or CostumeCategory.Jacket or CostumeCategory.Celana;
        GarmentSlot.Offer[][] rows = [.. offers.Chunk(ClothesRail.SlotCount)];
        _rails.Items = [.. Enumerable.Range(0, Math.Max(rows.Length, MinRails))
            .Select(i => new ClothesRail.Goods(rows.ElementAtOrDefault(i) ?? [], isHanging))];
    }

    public void ScrollToTop() => _rails.Offset = 0;

    /// <summary>
    /// Shows an arrow if more than half of the row with the tutorial's garment is outside of the visible part. Call every frame.
    /// </summary>
    public void PointToTarget()
    {
        int row = 0;
        while (row < _rails.Items.Count && !IsTargetIn(_rails.Items[row])) row++;
        bool isInTab = row < _rails.Items.Count;
        _upArrow.IsVisible = isInTab && row * ClothesRail.FixedHeight < _rails.Offset - ClothesRail.FixedHeight / 2;
        _downArrow.IsVisible = isInTab && (row + 0.5f) * ClothesRail.FixedHeight > _rails.Offset + _rails.ViewLength;
    }

    private static bool IsTargetIn(ClothesRail.Goods goods)
    {
        for (int i = 0; i < goods.Offers.Count; i++)
        {
            if (goods.Offers[i].IsTutorialTarget) return true;
        }
        return false;
    }
}
