using economy;
using userInterface;

namespace screens;

/// <summary>The goods of a shop, on shelves under an awning.</summary>
internal sealed class ItemShopFront : ShopFront
{
    // Number of shelves that are visible at once. Empty ones fill the space.
    private const int MinShelves = 3;

    private readonly VirtualList<Shelf.Goods, Shelf> _shelves;

    public ItemShopFront(UITheme theme, Awning awning, Action<ShopSlot, Ware> askToBuy, Action onClose) : base(theme)
    {
        _shelves = new VirtualList<Shelf.Goods, Shelf>(() => new Shelf(theme, askToBuy), static (shelf, goods) => shelf.Show(goods))
        {
            Name = "wares",
            X = 40,
            Y = 144,
            Width = Shelf.FixedWidth,
            Height = MinShelves * ShopSlot.FixedHeight,
            RowHeight = ShopSlot.FixedHeight,
        };
        SetContents(awning, ShopTexts.Shopping, new CloseButton(theme, onClose) { Name = "close" },
            _shelves, new Scroller(theme, _shelves) { X = 1040, Y = 156, Height = 700 });
    }

    public void Show(IReadOnlyList<Ware> wares)
    {
        Ware[][] rows = [.. wares.Chunk(Shelf.SlotCount)];
        // On the first empty shelf sleeps a cat.
        _shelves.Items = [.. Enumerable.Range(0, Math.Max(rows.Length, MinShelves))
            .Select(i => new Shelf.Goods(rows.ElementAtOrDefault(i) ?? [], HasCat: i == rows.Length))];
    }

    /// <summary>Shows again what the player can buy. Call when the player's money or bag has changed.</summary>
    public void Refresh() => _shelves.Refresh();
}
