using actor;
using economy;
using environment;
using userInterface;

namespace phone;

/// <summary>Shows Mang Pepeng's offer for a ride, or why the player can't go to a place.</summary>
internal sealed class RideOffer : Image
{
    private const string Driver = "Mang Pepeng";

    private readonly Image _head = new() { X = 30, Y = 16, Width = 104, Height = 104 };
    private readonly Label _words;
    private readonly Label _price;
    private readonly TextButton _go;
    private readonly Element _terms;
    private readonly Element _refusal;
    private readonly Label _reason;

    public RideOffer(UITheme theme, Action ride) : base(theme.Picture("panel"))
    {
        TextStyle small = theme.Text("small") with { Size = 28 }, pale = small with { Color = theme.Color("second") };
        _words = new Label("", theme.Text("answer") with { Size = 32 })
        {
            LongStyle = theme.Text("answer") with { Size = 28, LineHeight = 32 },
            MaxWidth = 424,
            MaxLines = 2,
        };
        _reason = new Label("", small) { Width = Length.Fill, MaxLines = 3 };
        _price = new Label("", pale) { X = 52, Y = 79 };
        _go = new TextButton(theme, PhoneTexts.Go, isMain: true)
        {
            Name = "ride",
            X = 430,
            Y = 16,
            Width = 188,
            Height = 104,
            Shortcut = Key.Enter,
            Clicked = ride,
        };
        _terms = Terms(theme);
        _refusal = new Element { X = 154, Y = 10, Width = 610, Height = 120, Align = Anchor.Left, Children = [_reason] };
        Width = 800;
        Height = 156;
        Children = [_head, _terms, _refusal];
    }

    private static Picture DriversHead => Stage.Current.Content.Get<ActorData>(Driver).RenderData.icon;

    public void Offer(SceneData place, Price price)
    {
        _price.Text = PhoneTexts.RideTerms.GetText($"{price.Coin}");
        _words.Text = PhoneTexts.RideTo.GetText(place.Name);
        Open(DriversHead, isOffer: true);
        if (Stage.Current.Input.IsKeyboardActive) Stage.Current.Input.Focused = _go; // Enter accepts the offer
    }

    /// <summary>Shows why Mang Pepeng refuses the ride.</summary>
    public void RefuseAsDriver(string reason) => Refuse(reason, DriversHead);

    /// <summary>Shows why the player can't go to a place.</summary>
    /// <param name="reason">The text to show.</param>
    /// <param name="head">A picture of the speaker, or an icon.</param>
    public void Refuse(string reason, Picture head)
    {
        _reason.Text = reason;
        Open(head, isOffer: false);
    }

    private Element Terms(UITheme theme) => new()
    {
        X = 154,
        Children =
        [
            new Element { Y = 12, Height = 64, Align = Anchor.Left, Children = [_words] },
            new Image(theme.Icon("coin")) { Y = 74, Width = 44, Height = 44 },
            _price,
            _go,
        ],
    };

    private void Open(Picture head, bool isOffer)
    {
        _head.Source = head;
        (_terms.IsVisible, _refusal.IsVisible) = (isOffer, !isOffer);
        IsVisible = true;
    }
}
