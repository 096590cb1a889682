namespace userInterface;

/// <summary>A progress bar with text on it, used for energy, experience and time limits.</summary>
public class Gauge : Bar
{
    // Below this fraction of the maximum, the energy bar is red.
    private const float LowFraction = 0.25f;

    private readonly Label _label;
    private readonly UIPicture _normalFilling;
    private readonly UIPicture? _lowFilling;

    /// <summary>Creates a bar with one of these fillings: "energy", "experience" or "time".</summary>
    public Gauge(UITheme theme, string filling) : base(theme.Picture("bar-track"), theme.Picture($"bar-{filling}"))
    {
        _normalFilling = Filling;
        _lowFilling = filling == "energy" ? theme.Picture("bar-energy-low") : null;
        _label = new Label("", theme.Style("gauge")) { Anchor = Anchor.Center };
        FillingMargin = theme.GetPadding("bar-track");
        MinFillingLength = 40;
        Children = [_label];
    }

    public string Text { get => _label.Text; set => _label.Text = value; }

    /// <summary>Shows both numbers, and moves the bar to their ratio.</summary>
    public void Show(int current, int max)
    {
        Value = max > 0 ? current / (float)max : 0;
        Filling = _lowFilling is not null && Value < LowFraction ? _lowFilling : _normalFilling;
        Text = $"{current}/{max}";
    }
}
