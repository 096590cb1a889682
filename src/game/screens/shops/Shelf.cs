using userInterface;

namespace screens;

/// <summary>A shelf in a shop, with up to four wares. On the first empty shelf sleeps a cat.</summary>
internal sealed class Shelf : Element
{
    public const int Places = 4;
    public const float FixedWidth = Places * ShopSlot.FixedWidth + 2 * Rim;

    // How far the board sticks out at the sides.
    private const float Rim = 8;

    private readonly ShopSlot[] _places;
    private readonly Image _cat;

    public Shelf(UITheme theme, Action<ShopSlot, Ware> ask)
    {
        _places = [.. Enumerable.Range(0, Places).Select(i => new ShopSlot(theme, ask) { X = Rim + i * ShopSlot.FixedWidth })];
        _cat = new Image(theme.Stage.Pictures.Get("places/cats/sore-sleep")) { X = Rim + 744, Y = 18, Width = 130, Height = 80 };
        Children = [new Image(theme.Picture("shelf")) { Width = FixedWidth, Height = 116 }, _cat, .. _places];
    }

    public void Show(Goods goods)
    {
        _cat.IsVisible = goods.HasCat;
        for (int i = 0; i < Places; i++) _places[i].Set(goods.Wares.ElementAtOrDefault(i));
    }

    /// <summary>The contents of a shelf.</summary>
    public sealed record Goods(IReadOnlyList<Ware> Wares, bool HasCat);
}
