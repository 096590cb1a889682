using item;
using userInterface;

namespace screens;

/// <summary>Lists the items in the player's bag that can be sold.</summary>
internal sealed class SaleTable : Panel
{
    private const float Step = SaleCard.FixedHeight + Gap, Gap = 12;
    private const int Seen = 5;

    private readonly VirtualList<Sale, SaleCard> _cards;
    private readonly Label _nothing;

    public SaleTable(UITheme theme, Action<Sale> sell, Action close) : base(theme, ShopTexts.SellThings, "bag")
    {
        _cards = new VirtualList<Sale, SaleCard>(() => new SaleCard(theme, sell), static (card, sale) => card.Show(sale))
        {
            X = -16,
            Y = -8,
            Padding = new Edges(8, 8, 8, 0), // room for the quality stars
            Width = SaleCard.FixedWidth + 16,
            Height = Seen * Step,
            RowHeight = SaleCard.FixedHeight,
            Spacing = Gap,
        };
        _nothing = new Label(ShopTexts.NothingToSell, theme.Text("text")) { Anchor = Anchor.Top, Y = 300 };
        Children =
        [
            _cards, _nothing, new Scroller(theme, _cards) { X = 984, Y = 12, Height = 700 },
            new CloseButton(theme, close) { Name = "close" },
        ];
    }

    public void Show(IReadOnlyList<InventorySlot> bag)
    {
        _cards.Items = [.. from slot in bag where slot.Count > 0 && slot.Items[0].IsForSale select new Sale(slot)];
        _nothing.IsVisible = _cards.Items.Count == 0;
    }
}
