using outfit;
using userInterface;

namespace screens;

/// <summary>
/// A garment in a shop, on a hanger or a shelf. A tap on it shows it on the dummy, a tap on its price asks whether to buy it.
/// </summary>
internal sealed class GarmentSlot : Element
{
    public const float FixedWidth = 244, FixedHeight = 298;

    private readonly WareView _wareView;
    private readonly Image _hanger, _ring;
    private readonly Element _duration;
    private readonly UIButton _garmentButton, _priceButton;
    private readonly TapHint _tapHint;
    private Offer? _offer;

    public GarmentSlot(UITheme theme, Action<Ware.Garment> onSelect, Action<Element, Ware.Garment> askToBuy)
    {
        TextStyle small = theme.Style("small") with { Size = 28, LineHeight = 30 };
        _wareView = new WareView(theme, small)
        {
            Icon = { X = 64, Width = 116, Height = 116 },
            Lock = { X = 140, Y = 84 },
            Name = { MaxWidth = 236 },
            Price = { Spacing = 10 },
        };
        _duration = _wareView.Price.Add(CreateDuration(theme, small));
        _hanger = new Image(theme.Stage.Pictures.Get("ui/hanger")) { X = 66, Y = 18 };
        _ring = new Image(theme.Picture("slot-ring")) { X = 40, Y = -4, Width = 164, Height = 168 };
        _garmentButton = CreateGarmentButton(() => onSelect(_offer!.Garment));
        _priceButton = CreatePriceButton(() => askToBuy(_priceButton!, _offer!.Garment));
        _tapHint = new TapHint(theme) { Anchor = Anchor.Top };
        Width = FixedWidth;
        Height = FixedHeight;
        Children =
        [
            _garmentButton,
            new Element { Y = 164, Width = FixedWidth, Height = 60, Align = Anchor.Center, Children = [_wareView.Name] },
            _priceButton,
            _tapHint,
        ];
    }

    public void Show(Offer? offer, bool isHanging)
    {
        _offer = offer;
        IsVisible = offer is not null;
        if (offer is null) return;

        CostumeData costume = offer.Garment.Costume;
        _garmentButton.Name = costume.name;
        _priceButton.Name = $"price of {costume.name}";
        _wareView.Show(offer.Garment);
        _wareView.Icon.Y = isHanging ? 38 : 22;
        _hanger.IsVisible = isHanging;
        _hanger.Opacity = _wareView.Icon.Opacity;
        _duration.IsVisible = costume.type == CostumeType.Hair;
        _ring.IsVisible = offer.IsSelected;
        _tapHint.IsVisible = offer.IsTutorialTarget;
        // The arrow first points at the garment, from above, then at its price, from the side. So it never covers the name.
        (_tapHint.X, _tapHint.Y, _tapHint.Angle) = offer.IsSelected ? (-84, 235, 180) : (0, -4, 270);
    }

    private UIButton CreateGarmentButton(Action onSelect) => new()
    {
        Width = FixedWidth,
        Height = 164,
        Align = Anchor.TopLeft,
        Look = UITheme.ShelfLook,
        Clicked = onSelect,
        Children = [_hanger, _wareView.Icon, _ring, _wareView.Lock],
    };

    private UIButton CreatePriceButton(Action askToBuy) => new()
    {
        Y = 224,
        Width = FixedWidth,
        Height = 70,
        Look = UITheme.ShelfLook,
        Sound = ButtonSound.None,
        Clicked = askToBuy,
        Children = [_wareView.RequiredHearts, _wareView.Tag, _wareView.Price],
    };

    private static Row CreateDuration(UITheme theme, TextStyle small) => new()
    {
        Spacing = 4,
        Align = Anchor.Left,
        Children = [new Image(theme.Icon("clock")) { Width = 44, Height = 44 }, new Label($"{Ware.Garment.HaircutMinutes}", small)],
    };

    /// <summary>A garment and its state in the shop.</summary>
    public sealed record Offer(Ware.Garment Garment)
    {
        /// <summary>Whether the dummy wears the garment.</summary>
        public bool IsSelected { get; init; }

        /// <summary>Whether a tutorial's arrow points at the garment.</summary>
        public bool IsTutorialTarget { get; init; }
    }
}
