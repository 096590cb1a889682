using userInterface;

namespace screens;

/// <summary>A row of up to four garments, on hangers or on a shelf.</summary>
internal sealed class ClothesRail : Element
{
    public const int Places = 4;
    public const float Wide = 992, High = GarmentPlace.High;

    // How far the rail sticks out at the left.
    private const float Rim = 8;

    private readonly Kit _kit;
    private readonly Image _ground = new() { Width = Wide, Height = 160 };
    private readonly GarmentPlace[] _places;

    public ClothesRail(Kit kit, Action<Ware.Garment> choose, Action<Element, Ware.Garment> ask)
    {
        _kit = kit;
        _places = [.. Enumerable.Range(0, Places).Select(i => new GarmentPlace(kit, choose, ask) { X = Rim + i * GarmentPlace.Wide })];
        Children = [_ground, .. _places];
    }

    public void Show(Goods goods)
    {
        _ground.Piece = _kit.Piece(goods.Hang ? "rail" : "shelf");
        for (int i = 0; i < Places; i++) _places[i].Set(goods.Offers.ElementAtOrDefault(i), goods.Hang);
    }

    public sealed record Goods(IReadOnlyList<GarmentPlace.Offer> Offers, bool Hang);
}
