using economy;
using userInterface;

namespace screens;

/// <summary>What a keeper offers her, on shelves under an awning.</summary>
internal sealed class Stall : Panel
{
    // As many as one sees at once.
    private const int FewestShelves = 3;

    private readonly ItemList<Shelf.Goods, Shelf> _shelves;

    public Stall(Kit kit, Awning awning, Action<ShopSlot, Ware> ask, Action close) : base(kit)
    {
        string cloth = awning == Awning.Red ? "awning" : $"awning-{awning.ToString().ToLowerInvariant()}";
        _shelves = new ItemList<Shelf.Goods, Shelf>(() => new Shelf(kit, ask), static (shelf, goods) => shelf.Show(goods))
        {
            X = 40,
            Y = 144,
            Width = Shelf.Wide,
            Height = FewestShelves * ShopSlot.High,
            RowHeight = ShopSlot.High,
        };
        Padding = default;
        Children =
        [
            _shelves,
            new Scroller(kit, _shelves) { X = 1040, Y = 156, Height = 700 },
            new Image(kit.Piece(cloth)) { X = -24, Y = -8, Width = 1168 },
            new Image(kit.Piece("title-sign"))
            {
                Anchor = Anchor.Top,
                Y = -16,
                Padding = kit.Inside("title-sign"),
                Align = Anchor.Middle,
                Children = [new Label(ShopTexts.Shopping, kit.Text("titleIndigo"))],
            },
            new CloseButton(kit, close) { Name = "close" },
        ];
    }

    public void Show(IReadOnlyList<Ware> wares)
    {
        Ware[][] rows = [.. wares.Chunk(Shelf.Places)];
        _shelves.Items = [.. Enumerable.Range(0, Math.Max(rows.Length, FewestShelves))
            .Select(i => new Shelf.Goods(rows.ElementAtOrDefault(i) ?? [], HasCat: i == rows.Length))];
    }

    /// <summary>Her purse or her bag has changed.</summary>
    public void Refresh() => _shelves.Refresh();
}
