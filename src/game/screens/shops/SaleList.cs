/*
 * Turns the player's bag into a scrolling list of sale cards, or shows a notice if nothing can be
 * sold. The constructor lays out the window once, and Show fills it from the bag it is given. A
 * card's sell button leads straight to the callback passed to the constructor.
 */
using item;
using userInterface;

namespace screens;

/// <summary>Lists the items in the player's bag that can be sold.</summary>
internal sealed class SaleList : PaperWindow
{
    /// <summary>
    /// A card of 132 and a gap of 12 make a step of 144, so five rows are 720 high.
    /// </summary>
    private const float Gap = 12, RowStep = SaleCard.FixedHeight + Gap;
    private const int VisibleRows = 5;

    // Room for the quality stars, which stick out of the cards.
    private const float CardMargin = 8;

    private readonly VirtualList<Sale, SaleCard> _cards;
    private readonly Label _emptyLabel;

    public SaleList(UITheme theme, Action<Sale> sell, Action onClose) : base(theme, ShopTexts.SellItems, "bag")
    {
        _cards = new VirtualList<Sale, SaleCard>(() => new SaleCard(theme, sell), static (card, sale) => card.Show(sale))
        {
            X = -16,
            Y = -8,
            Padding = new Edges(CardMargin, CardMargin, CardMargin, 0),
            Width = SaleCard.FixedWidth + 2 * CardMargin,
            Height = VisibleRows * RowStep,
            RowHeight = SaleCard.FixedHeight,
            Spacing = Gap,
        };
        _emptyLabel = new Label(ShopTexts.NothingToSell, theme.Style("text")) { Anchor = Anchor.Top, Y = 300 };
        Children =
        [
            _cards, _emptyLabel, new Scroller(theme, _cards) { X = 984, Y = 12, Height = 700 },
            new CloseButton(theme, onClose) { Name = "close" },
        ];
    }

    public void Show(IReadOnlyList<InventorySlot> bag)
    {
        // The count is tested first, so that an empty slot's items are not read. Each call makes
        // new Sales, which sets the chosen quantities back to 1.
        _cards.Items = [.. from slot in bag where slot.Count > 0 && slot.Items[0].IsForSale select new Sale(slot)];
        _emptyLabel.IsVisible = _cards.Items.Count == 0;
    }
}
