using userInterface;

namespace screens;

/// <summary>A row of up to four garments, on hangers or on a shelf.</summary>
internal sealed class ClothesRail : Element
{
    public const int Places = 4;
    public const float FixedWidth = 992, FixedHeight = GarmentPlace.FixedHeight;

    // How far the rail sticks out at the left.
    private const float Rim = 8;

    private readonly UITheme _theme;
    private readonly Image _ground = new() { Width = FixedWidth, Height = 160 };
    private readonly GarmentPlace[] _places;

    public ClothesRail(UITheme theme, Action<Ware.Garment> choose, Action<Element, Ware.Garment> ask)
    {
        _theme = theme;
        _places = [.. Enumerable.Range(0, Places)
            .Select(i => new GarmentPlace(theme, choose, ask) { X = Rim + i * GarmentPlace.FixedWidth })];
        Children = [_ground, .. _places];
    }

    public void Show(Goods goods)
    {
        _ground.Source = _theme.Picture(goods.Hang ? "rail" : "shelf");
        for (int i = 0; i < Places; i++) _places[i].Set(goods.Offers.ElementAtOrDefault(i), goods.Hang);
    }

    public sealed record Goods(IReadOnlyList<GarmentPlace.Offer> Offers, bool Hang);
}
