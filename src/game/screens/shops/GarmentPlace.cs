using outfit;
using userInterface;

namespace screens;

/// <summary>
/// Something to wear, on its hanger or its shelf. A tap on it shows how it looks on somebody, a tap on the price asks for it.
/// </summary>
internal sealed class GarmentPlace : Element
{
    public const float Wide = 244, High = 298;

    // How much is left to be seen of what she cannot have.
    private const float TooDear = 0.5f, TooDearWords = 0.6f, Locked = 0.45f;

    private readonly Image _hanger, _icon, _ring, _lock;
    private readonly Label _name, _heart;
    private readonly Tag _tag;
    private readonly PriceTag _coins, _tickets;
    private readonly Row _hour, _price;
    private readonly UIButton _piece, _buy;
    private readonly TapSign _pointer;
    private Offer? _offer;

    /// <param name="kit">What it is made of.</param>
    /// <param name="choose">She would like to see it.</param>
    /// <param name="ask">She would like to have it.</param>
    public GarmentPlace(Kit kit, Action<Ware.Garment> choose, Action<Element, Ware.Garment> ask)
    {
        TextStyle small = kit.Text("small") with { Size = 28, LineHeight = 30 };
        _hanger = new Image(kit.Stage.Pictures.Get("ui/hanger")) { X = 66, Y = 18 };
        _icon = new Image { X = 64, Width = 116, Height = 116 };
        _ring = new Image(kit.Piece("slot-ring")) { X = 40, Y = -4, Width = 164, Height = 168 };
        _lock = new Image(kit.Icon("heart-lock")) { X = 140, Y = 84 };
        _name = new Label("", small) { MaxWidth = 236, TextAlign = TextAlign.Middle };
        _heart = new Label("", small with { Color = kit.Color("locked") }) { Wraps = false };
        _tag = new Tag(kit, "");
        (_coins, _tickets) = (new PriceTag(kit, 0), new PriceTag(kit, 0, "ticket"));
        _hour = new Row
        {
            Spacing = 4,
            Align = Anchor.Left,
            Children = [new Image(kit.Icon("clock")) { Width = 44, Height = 44 }, new Label($"{Ware.Garment.MinutesForHair}", small)],
        };
        _price = new Row { Spacing = 10, Align = Anchor.Left, Children = [_coins, _tickets, _hour] };
        _pointer = new TapSign(kit) { Anchor = Anchor.Top };
        var look = new ButtonLook { HoverScale = 1.04f, PressedScale = 0.95f };
        _piece = new UIButton
        {
            Width = Wide,
            Height = 164,
            Align = Anchor.TopLeft,
            Look = look,
            Clicked = () => choose(_offer!.Garment),
            Children = [_hanger, _icon, _ring, _lock],
        };
        _buy = new UIButton
        {
            Y = 224,
            Width = Wide,
            Height = 70,
            Look = look,
            Sound = ButtonSound.None,
            Clicked = () => ask(_buy!, _offer!.Garment),
            Children = [_heart, _tag, _price],
        };
        Width = Wide;
        Height = High;
        Children = [_piece, new Element { Y = 164, Width = Wide, Height = 60, Align = Anchor.Middle, Children = [_name] }, _buy, _pointer];
    }

    public void Set(Offer? offer, bool hangs)
    {
        _offer = offer;
        IsVisible = offer is not null;
        if (offer is not { Garment: var ware }) return;

        bool isLocked = ware.Hearts > 0, isHers = ware.IsHers, canHave = isHers || (!isLocked && ware.CanAfford);
        (_piece.Name, _buy.Name) = (ware.Costume.name, $"price of {ware.Costume.name}");
        (_icon.Piece, _icon.Y, _hanger.IsVisible) = (ware.Icon, hangs ? 38 : 22, hangs);
        _icon.Opacity = _hanger.Opacity = isLocked ? Locked : canHave ? 1 : TooDear;
        _name.Text = ware.Name;
        _name.Opacity = _price.Opacity = canHave ? 1 : TooDearWords;
        (_ring.IsVisible, _lock.IsVisible, _heart.IsVisible) = (offer.IsChosen, isLocked, isLocked);
        _heart.Text = ShopTexts.UnlockAtHeart.GetText($"{ware.Hearts}");
        _tag.IsVisible = !isLocked && (isHers || ware.Price == default);
        _tag.Text = isHers ? ShopTexts.Hers : ware.Price;
        _price.IsVisible = !isLocked && !_tag.IsVisible;
        _coins.ShowPart(ware.Price.Coin, (ware.Price with { Ticket = 0 }).CanAfford());
        _tickets.ShowPart(ware.Price.Ticket, (ware.Price with { Coin = 0 }).CanAfford());
        _hour.IsVisible = ware.Costume.type == CostumeType.Hair;
        _pointer.IsVisible = offer.IsPointedAt;
        _pointer.Y = offer.IsChosen ? 180 : -4; // first the piece, then its price
        IsEnabled = !offer.IsAsleep;
    }

    /// <summary>What hangs or stands there.</summary>
    public sealed record Offer(Ware.Garment Garment)
    {
        /// <summary>The dummy wears it.</summary>
        public bool IsChosen { get; init; }

        /// <summary>Somebody shows her that she should take this one.</summary>
        public bool IsPointedAt { get; init; }

        /// <summary>A tap does nothing: another one is to be taken.</summary>
        public bool IsAsleep { get; init; }
    }
}
