/*
 * Holds two alternative contents, an offer and a refusal, beside a shared portrait. Offer and
 * Refuse write their texts and then call Open, which shows one content, hides the other and makes
 * the panel visible. The ride button only calls the delegate given to the constructor, so checking
 * the price, paying and travelling are left to the caller.
 */
using actor;
using economy;
using environment;
using userInterface;

namespace phone;

/// <summary>Shows Mang Pepeng's offer for a ride, or why the player can't go to a place.</summary>
internal sealed class RideOffer : Image
{
    /// <summary>
    /// Serves as the key of the actor lookup, so it has to match the name in the game's content.
    /// </summary>
    private const string Driver = "Mang Pepeng";

    private readonly Image _head = new() { X = 30, Y = 16, Width = 104, Height = 104 };
    private readonly Label _offerLabel;
    private readonly Label _priceLabel;
    private readonly TextButton _rideButton;
    private readonly Element _offerContent;
    private readonly Element _refusalContent;
    private readonly Label _reasonLabel;

    public RideOffer(UITheme theme, Action ride) : base(theme.Picture("panel"))
    {
        TextStyle small = theme.Style("small") with { Size = 28 };
        _offerLabel = new Label("", theme.Style("answer") with { Size = 32 })
        {
            // Two lines of 32 units fill the 64 units of the element around this label. Its 424
            // units of width end 6 before the ride button, which starts at 430 in the same
            // content.
            LongStyle = theme.Style("answer") with { Size = 28, LineHeight = 32 },
            MaxWidth = 424,
            MaxLines = 2,
        };
        _reasonLabel = new Label("", small) { Width = Length.Fill, MaxLines = 3 };
        _priceLabel = new Label("", small with { Color = theme.Color("second") }) { X = 52, Y = 79 };
        _rideButton = new TextButton(theme, PhoneTexts.AcceptRide, isMain: true)
        {
            Name = "ride",
            X = 430,
            Y = 16,
            Width = 188,
            Height = 104,
            Shortcut = Key.Enter,
            Clicked = ride,
        };
        // Runs after the labels and the button are assigned, because it places those fields in the
        // new element.
        _offerContent = CreateOfferContent(theme);
        _refusalContent = new Element { X = 154, Y = 10, Width = 610, Height = 120, Align = Anchor.Left, Children = [_reasonLabel] };
        Width = 800;
        Height = 156;
        // Both contents start at X 154 and would overlap, so Open has to choose one before the
        // panel is seen. MapView creates the panel hidden for that long.
        Children = [_head, _offerContent, _refusalContent];
    }

    private static Picture DriverIcon => Stage.Current.Content.Get<ActorData>(Driver).RenderData.icon;

    public void Offer(SceneData place, Price price)
    {
        _priceLabel.Text = PhoneTexts.RidePrice.GetText($"{price.Coin}");
        _offerLabel.Text = PhoneTexts.OfferRide.GetText(place.Name);
        Open(DriverIcon, isOffer: true);
        // Comes after Open, because an earlier refusal leaves the button's container hidden until
        // then.
        if (Stage.Current.Input.IsKeyboardActive) Stage.Current.Input.Focused = _rideButton; // Enter accepts the offer
    }

    /// <summary>Shows why Mang Pepeng refuses the ride.</summary>
    public void RefuseAsDriver(string reason) => Refuse(reason, DriverIcon);

    /// <summary>Shows why the player can't go to a place.</summary>
    /// <param name="reason">The text to show.</param>
    /// <param name="head">A picture of the speaker, or an icon.</param>
    public void Refuse(string reason, Picture head)
    {
        _reasonLabel.Text = reason;
        Open(head, isOffer: false);
    }

    private Element CreateOfferContent(UITheme theme) => new()
    {
        X = 154,
        Children =
        [
            new Element { Y = 12, Height = 64, Align = Anchor.Left, Children = [_offerLabel] },
            new Image(theme.Icon("coin")) { Y = 74, Width = 44, Height = 44 },
            _priceLabel,
            _rideButton,
        ],
    };

    private void Open(Picture head, bool isOffer)
    {
        _head.Source = head;
        // The two flags are opposites, so an offer after a refusal leaves no old reason on screen.
        _offerContent.IsVisible = isOffer;
        _refusalContent.IsVisible = !isOffer;
        IsVisible = true;
    }
}
