using userInterface;

namespace screens;

/// <summary>A shelf in a shop, with up to four wares. On the first empty shelf sleeps a cat.</summary>
internal sealed class Shelf : Element
{
    public const int SlotCount = 4;
    public const float FixedWidth = SlotCount * ShopSlot.FixedWidth + 2 * SideMargin;

    // How far the board sticks out at the sides.
    private const float SideMargin = 8;

    private readonly ShopSlot[] _slots;
    private readonly Image _cat;

    public Shelf(UITheme theme, Action<ShopSlot, Ware> askToBuy)
    {
        _slots = [.. Enumerable.Range(0, SlotCount)
            .Select(i => new ShopSlot(theme, askToBuy) { X = SideMargin + i * ShopSlot.FixedWidth })];
        _cat = new Image(theme.Stage.Pictures.Get("places/cats/sore-sleep")) { X = SideMargin + 744, Y = 18, Width = 130, Height = 80 };
        Children = [new Image(theme.Picture("shelf")) { Width = FixedWidth, Height = 116 }, _cat, .. _slots];
    }

    public void Show(Goods goods)
    {
        _cat.IsVisible = goods.HasCat;
        for (int i = 0; i < SlotCount; i++) _slots[i].Set(goods.Wares.ElementAtOrDefault(i));
    }

    /// <summary>The contents of a shelf.</summary>
    public sealed record Goods(IReadOnlyList<Ware> Wares, bool HasCat);
}
