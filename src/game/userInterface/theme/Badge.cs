namespace userInterface;

/// <summary>
/// Shows a count on the corner of a button, such as the number of new messages, and shakes every few seconds. Hidden at 0.
/// </summary>
public sealed class Badge : Image
{
    // How far the badge sticks out over the corner of the button, in canvas units.
    private const float Overhang = 13;

    private const double RingEverySeconds = 3;
    private const double RingSeconds = 0.5;
    private const double Swings = 2;
    private const double Widest = 14;

    private readonly Label _number;

    public Badge(UITheme theme) : base(theme.Picture("badge-number"))
    {
        Anchor = Anchor.TopRight;
        X = Overhang;
        Y = -Overhang;
        Align = Anchor.Middle;
        Padding = theme.Inside("badge-number");
        IsVisible = false;
        _number = Add(new Label("", theme.Text("badge")));
    }

    public int Count
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _number.Text = value.ToString();
            IsVisible = value > 0;
        }
    }

    protected override void Paint(in DrawContext context)
    {
        double rung = Math.Min(context.Now % RingEverySeconds / RingSeconds, 1);
        Angle = (float)(Widest * (1 - rung) * Math.Sin(rung * Swings * Math.Tau));
        base.Paint(context);
    }
}
