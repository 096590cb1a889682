using outfit;
using userInterface;

namespace screens;

/// <summary>
/// A garment in a shop, on a hanger or a shelf. A tap on it shows it on the dummy, a tap on its price asks whether to buy it.
/// </summary>
internal sealed class GarmentPlace : Element
{
    public const float FixedWidth = 244, FixedHeight = 298;

    private readonly ShownWare _shown;
    private readonly Image _hanger, _ring;
    private readonly Element _hour;
    private readonly UIButton _piece, _buy;
    private readonly TapHint _pointer;
    private Offer? _offer;

    /// <param name="theme">The UI theme.</param>
    /// <param name="choose">Called when the player taps the garment.</param>
    /// <param name="ask">Called when the player taps the price.</param>
    public GarmentPlace(UITheme theme, Action<Ware.Garment> choose, Action<Element, Ware.Garment> ask)
    {
        TextStyle small = theme.Text("small") with { Size = 28, LineHeight = 30 };
        _shown = new ShownWare(theme, small)
        {
            Icon = { X = 64, Width = 116, Height = 116 },
            Lock = { X = 140, Y = 84 },
            Name = { MaxWidth = 236 },
            Price = { Spacing = 10 },
        };
        _hour = _shown.Price.Add(HourAtTheHairdresser(theme, small));
        _hanger = new Image(theme.Stage.Pictures.Get("ui/hanger")) { X = 66, Y = 18 };
        _ring = new Image(theme.Picture("slot-ring")) { X = 40, Y = -4, Width = 164, Height = 168 };
        _piece = PieceButton(() => choose(_offer!.Garment));
        _buy = PriceButton(() => ask(_buy!, _offer!.Garment));
        _pointer = new TapHint(theme) { Anchor = Anchor.Top };
        Width = FixedWidth;
        Height = FixedHeight;
        Children =
        [
            _piece,
            new Element { Y = 164, Width = FixedWidth, Height = 60, Align = Anchor.Middle, Children = [_shown.Name] },
            _buy,
            _pointer,
        ];
    }

    public void Set(Offer? offer, bool hangs)
    {
        _offer = offer;
        IsVisible = offer is not null;
        if (offer is not { Garment: var ware }) return;

        _shown.Show(ware);
        _shown.Icon.Y = hangs ? 38 : 22;
        (_hanger.IsVisible, _hanger.Opacity) = (hangs, _shown.Icon.Opacity);
        _hour.IsVisible = ware.Costume.type == CostumeType.Hair;
        (_piece.Name, _buy.Name) = (ware.Costume.name, $"price of {ware.Costume.name}");
        _ring.IsVisible = offer.IsChosen;
        _pointer.IsVisible = offer.IsPointedAt;
        // The arrow first points at the garment, from above, then at its price, from the side. So it never covers the name.
        (_pointer.X, _pointer.Y, _pointer.Angle) = offer.IsChosen ? (-84, 235, 180) : (0, -4, 270);
    }

    private UIButton PieceButton(Action choose) => new()
    {
        Width = FixedWidth,
        Height = 164,
        Align = Anchor.TopLeft,
        Look = UITheme.ShelfLook,
        Clicked = choose,
        Children = [_hanger, _shown.Icon, _ring, _shown.Lock],
    };

    private UIButton PriceButton(Action ask) => new()
    {
        Y = 224,
        Width = FixedWidth,
        Height = 70,
        Look = UITheme.ShelfLook,
        Sound = ButtonSound.None,
        Clicked = ask,
        Children = [_shown.Heart, _shown.Tag, _shown.Price],
    };

    private static Row HourAtTheHairdresser(UITheme theme, TextStyle small) => new()
    {
        Spacing = 4,
        Align = Anchor.Left,
        Children = [new Image(theme.Icon("clock")) { Width = 44, Height = 44 }, new Label($"{Ware.Garment.MinutesForHair}", small)],
    };

    /// <summary>A garment and its state in the shop.</summary>
    public sealed record Offer(Ware.Garment Garment)
    {
        /// <summary>Whether the dummy wears it.</summary>
        public bool IsChosen { get; init; }

        /// <summary>Whether a tutorial's arrow points at it.</summary>
        public bool IsPointedAt { get; init; }
    }
}
