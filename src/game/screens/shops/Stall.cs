/*
 * Spreads a list of wares over shelves in a scrolling shop window. The constructor builds the
 * window, Show divides the wares into shelves, and Refresh has the list update the shelves it
 * holds.
 */
using economy;
using userInterface;

namespace screens;

/// <summary>What a keeper offers her, on shelves under an awning.</summary>
internal sealed class Stall : ShopFront
{
    // As many as one sees at once.
    private const int FewestShelves = 3;

    private readonly ItemList<Shelf.Goods, Shelf> _shelves;

    public Stall(Kit kit, Awning awning, Action<ShopSlot, Ware> ask, Action leave) : base(kit)
    {
        _shelves = new ItemList<Shelf.Goods, Shelf>(() => new Shelf(kit, ask), static (shelf, goods) => shelf.Show(goods))
        {
            Name = "wares",
            X = 40,
            Y = 144,
            Width = Shelf.Wide,
            Height = FewestShelves * ShopSlot.High,
            RowHeight = ShopSlot.High,
        };
        Furnish(awning, ShopTexts.Shopping, new CloseButton(kit, leave) { Name = "close" },
            _shelves, new Scroller(kit, _shelves) { X = 1040, Y = 156, Height = 700 });
    }

    public void Show(IReadOnlyList<Ware> wares)
    {
        Ware[][] rows = [.. wares.Chunk(Shelf.Places)];
        // Pads short lists with empty shelves. One row of wares gives three shelves, with the cat
        // on the second, at index 1. With three rows or more, no index equals the row count, so
        // there is no cat.
        _shelves.Items = [.. Enumerable.Range(0, Math.Max(rows.Length, FewestShelves))
            .Select(i => new Shelf.Goods(rows.ElementAtOrDefault(i) ?? [], HasCat: i == rows.Length))];
    }

    /// <summary>Her purse or her bag has changed.</summary>
    public void Refresh() => _shelves.Refresh();
}
