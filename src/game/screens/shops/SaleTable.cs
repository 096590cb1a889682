/*
 * Fills a panel with one card for each stack in the bag that is for sale. The constructor connects
 * the cards to the sell callback, and Show replaces the whole list whenever it is called. A text
 * takes the place of the cards when the list is empty.
 */
using item;
using userInterface;

namespace screens;

/// <summary>Lists the items in the player's bag that can be sold.</summary>
internal sealed class SaleTable : Panel
{
    private const float Step = SaleCard.High + Gap, Gap = 12;
    private const int Seen = 5;

    private readonly ItemList<Sale, SaleCard> _cards;
    private readonly Label _nothing;

    public SaleTable(Kit kit, Action<Sale> sell, Action close) : base(kit, ShopTexts.SellThings, "bag")
    {
        _cards = new ItemList<Sale, SaleCard>(() => new SaleCard(kit, sell), static (card, sale) => card.Show(sale))
        {
            X = -16,
            Y = -8,
            Padding = new Edges(8, 8, 8, 0), // room for the quality stars
            Width = SaleCard.Wide + 16,
            Height = Seen * Step,
            RowHeight = SaleCard.High,
            Spacing = Gap,
        };
        _nothing = new Label(ShopTexts.NothingToSell, kit.Text("text")) { Anchor = Anchor.Top, Y = 300 };
        Children =
        [
            _cards, _nothing, new Scroller(kit, _cards) { X = 984, Y = 12, Height = 700 }, new CloseButton(kit, close) { Name = "close" },
        ];
    }

    public void Show(IReadOnlyList<InventorySlot> bag)
    {
        // Slots with a count of 0 drop out before their first item is read.
        _cards.Items = [.. from slot in bag where slot.Count > 0 && slot.Items[0].IsForSale select new Sale(slot)];
        // Tests the filtered list, so a bag full of things that are not for sale shows the text
        // too.
        _nothing.IsVisible = _cards.Items.Count == 0;
    }
}
