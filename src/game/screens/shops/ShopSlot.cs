using userInterface;

namespace screens;

/// <summary>A place on a shelf, with what stands there and what it costs. A tap asks for it.</summary>
internal sealed class ShopSlot : UIButton
{
    public const float Wide = 240, High = 240;

    // How much is left to be seen of what she cannot have.
    private const float TooDearThing = 0.5f, TooDearWords = 0.6f, LockedThing = 0.45f;

    private readonly Image _icon = new() { X = 70, Y = 16, Width = 100, Height = 100 };
    private readonly Image _lock;
    private readonly Label _name;
    private readonly Label _heart;
    private readonly Tag _tag;
    private readonly PriceTag _coins;
    private readonly PriceTag _tickets;
    private readonly Row _price;
    private Ware? _ware;

    /// <param name="kit">What it is made of.</param>
    /// <param name="ask">She would like to have it.</param>
    public ShopSlot(Kit kit, Action<ShopSlot, Ware> ask)
    {
        TextStyle small = kit.Text("small") with { Size = 28 };
        _lock = new Image(kit.Icon("heart-lock")) { X = 128, Y = 50 };
        _name = new Label("", small)
        {
            Anchor = Anchor.Top,
            Y = 139,
            MaxWidth = Wide,
            TextAlign = TextAlign.Middle,
            LongStyle = small with { Size = 22 },
        };
        _heart = new Label("", small with { Color = kit.Color("locked") }) { Anchor = Anchor.Top, Y = 185 };
        _tag = new Tag(kit, "") { Anchor = Anchor.Top, Y = 180 };
        (_coins, _tickets) = (new PriceTag(kit, 0), new PriceTag(kit, 0, "ticket"));
        _price = new Row { Anchor = Anchor.Top, Y = 174, Spacing = 8, Children = [_coins, _tickets] };
        Width = Wide;
        Height = High;
        Align = Anchor.TopLeft;
        Sound = ButtonSound.None;
        Look = new ButtonLook { HoverScale = 1.04f, PressedScale = 0.95f };
        Clicked = () => ask(this, _ware!);
        Children = [_icon, _lock, _name, _heart, _tag, _price];
    }

    public void Set(Ware? ware)
    {
        IsVisible = ware is not null;
        _ware = ware;
        if (ware is null) return;

        Name = ware.Name;
        (_icon.Piece, _name.Text) = (ware.Icon, ware.Name);
        Refresh(ware);
    }

    /// <summary>Her purse or her bag has changed.</summary>
    private void Refresh(Ware ware)
    {
        bool isLocked = ware.Hearts > 0, isHers = ware.IsHers, canHave = isHers || (!isLocked && ware.CanAfford);
        (_lock.IsVisible, _heart.IsVisible) = (isLocked, isLocked);
        _heart.Text = ShopTexts.UnlockAtHeart.GetText($"{ware.Hearts}");
        _tag.IsVisible = !isLocked && (isHers || ware.Price == default);
        _tag.Text = isHers ? ShopTexts.Hers : ware.Price;
        _price.IsVisible = !isLocked && !_tag.IsVisible;
        _coins.ShowPart(ware.Price.Coin, (ware.Price with { Ticket = 0 }).CanAfford());
        _tickets.ShowPart(ware.Price.Ticket, (ware.Price with { Coin = 0 }).CanAfford());
        _icon.Opacity = isLocked ? LockedThing : canHave ? 1 : TooDearThing;
        _name.Opacity = _price.Opacity = canHave ? 1 : TooDearWords;
    }
}
