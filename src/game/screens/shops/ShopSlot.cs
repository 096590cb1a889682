using userInterface;

namespace screens;

/// <summary>A place on a shelf, with what stands there and what it costs. A tap asks for it.</summary>
internal sealed class ShopSlot : UIButton
{
    public const float Wide = 240, High = 240;

    private const float GapBetweenNames = 10;

    private readonly ShownWare _shown;
    private readonly UseSign _use;
    private Ware? _ware;

    /// <param name="kit">What it is made of.</param>
    /// <param name="ask">She would like to have it.</param>
    public ShopSlot(Kit kit, Action<ShopSlot, Ware> ask)
    {
        TextStyle small = kit.Text("small") with { Size = 28 };
        _shown = new ShownWare(kit, small)
        {
            Icon = { X = 70, Y = 16, Width = 100, Height = 100 },
            Lock = { X = 128, Y = 50 },
            Name = { Anchor = Anchor.Top, Y = 139, MaxWidth = Wide - GapBetweenNames, LongStyle = small with { Size = 22 } },
            Heart = { Anchor = Anchor.Top, Y = 185 },
            Tag = { Anchor = Anchor.Top, Y = 180 },
            Price = { Anchor = Anchor.Top, Y = 174, Spacing = 8 },
        };
        _use = new UseSign(kit) { X = 14, Y = 12 };
        Width = Wide;
        Height = High;
        Align = Anchor.TopLeft;
        Sound = ButtonSound.None;
        Look = Kit.BareLook;
        Clicked = () => ask(this, _ware!);
        Children = [_use, _shown.Icon, _shown.Lock, _shown.Name, _shown.Heart, _shown.Tag, _shown.Price];
    }

    public void Set(Ware? ware)
    {
        IsVisible = ware is not null;
        _ware = ware;
        if (ware is null) return;

        Name = ware.Name;
        _shown.Show(ware);
        _use.Show((ware as Ware.Thing)?.Item);
        _use.Opacity = _shown.Icon.Opacity;
    }
}
