namespace userInterface;

/// <summary>
/// Shows a count on the corner of a button, such as the number of new messages, and shakes every few seconds. Hidden at 0.
/// </summary>
public sealed class Badge : Image
{
    // How far the badge sticks out over the corner of the button, in canvas units.
    private const float Overhang = 13;

    private const double ShakeIntervalSeconds = 3;
    private const double ShakeSeconds = 0.5;
    private const double ShakeCount = 2;
    private const double MaxShakeDegrees = 14;

    private readonly Label _number;

    public Badge(UITheme theme) : base(theme.Picture("badge-number"))
    {
        Anchor = Anchor.TopRight;
        X = Overhang;
        Y = -Overhang;
        Align = Anchor.Center;
        Padding = theme.GetPadding("badge-number");
        IsVisible = false;
        _number = Add(new Label("", theme.Style("badge")));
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
        double progress = Math.Min(context.Now % ShakeIntervalSeconds / ShakeSeconds, 1);
        Angle = (float)(MaxShakeDegrees * (1 - progress) * Math.Sin(progress * ShakeCount * Math.Tau));
        base.Paint(context);
    }
}
