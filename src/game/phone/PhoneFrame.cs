using userInterface;

namespace phone;

/// <summary>The phone in portrait: frame, time, date, greeting and home button. Content goes into <see cref="Page"/>.</summary>
public class PhoneFrame : Image
{
    // Leaves space for the settings button that the home screen adds.
    private const float GreetingWidth = 464;

    private readonly UITheme _theme;
    private readonly Label _time;
    private readonly Label _date;
    private readonly Label _greeting;
    private readonly Button _home;

    public PhoneFrame(UITheme theme) : base(theme.Picture("phone-frame"))
    {
        _theme = theme;
        TextStyle small = theme.Style("small") with { Color = theme.Color("paper") };
        _time = new Label("", small) { X = 68, Y = 46 };
        _date = new Label("", small) { Anchor = Anchor.TopRight, X = -93, Y = 46 };
        _greeting = new Label("", theme.Style("greeting")) { IsLiteral = true }; // contains a name as the player typed it
        _home = new Button
        {
            X = 306,
            Y = 910,
            Width = 88,
            Height = 88,
            Clicked = () => HomeClicked?.Invoke(),
            Children = [new Image(theme.Picture("phone-home"))],
        };
        Page = new Element { X = 24, Y = 200, Width = 652, Height = 792 };
        Children =
        [
            _time,
            _date,
            new Element { X = 68, Y = 113, Height = 58, Align = Anchor.Left, Children = [_greeting] },
            Page,
            _home,
        ];
    }

    public Element Page { get; }
    public Action? HomeClicked { get; set; }
    public bool HasHomeButton { set => _home.IsVisible = value; }
    public string Time { set => _time.Text = value; }
    public string Date { set => _date.Text = value; }

    /// <summary>Shown in smaller letters if it is too wide.</summary>
    public string Greeting
    {
        get => _greeting.Text;
        set
        {
            TextStyle normalStyle = _theme.Style("greeting");
            float width = new TextBlock(_theme.Stage.TextResources, normalStyle) { Text = value, IsLiteral = true }.Size.X;
            _greeting.Text = value;
            _greeting.Style = normalStyle with { Size = normalStyle.Size * MathF.Min(1, GreetingWidth / width) };
        }
    }
}
