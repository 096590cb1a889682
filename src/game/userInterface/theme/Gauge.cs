namespace userInterface;

/// <summary>A progress bar with text on it, used for energy, experience and time limits.</summary>
public class Gauge : Bar
{
    // Below this fraction of the maximum, the energy bar is red.
    private const float Low = 0.25f;

    private readonly Label _label;
    private readonly UIPicture _usual;
    private readonly UIPicture? _low;

    /// <param name="theme">The UI theme.</param>
    /// <param name="filling">"energy", "experience" or "time".</param>
    public Gauge(UITheme theme, string filling) : base(theme.Picture("bar-track"), theme.Picture($"bar-{filling}"))
    {
        _usual = Filling;
        _low = filling == "energy" ? theme.Picture("bar-energy-low") : null;
        _label = new Label("", theme.Text("gauge")) { Anchor = Anchor.Middle };
        Rim = theme.Inside("bar-track");
        LeastLength = 40;
        Children = [_label];
    }

    public string Text { get => _label.Text; set => _label.Text = value; }

    /// <summary>Shows both numbers, and moves the bar to their ratio.</summary>
    public void Show(int now, int most)
    {
        Value = most > 0 ? now / (float)most : 0;
        Filling = _low is not null && Value < Low ? _low : _usual;
        Text = $"{now}/{most}";
    }
}
