namespace userInterface;

/// <summary>A bar with words on it: energy, experience, the time left for an answer.</summary>
public class Gauge : Bar
{
    // Below this share energy is shown in red.
    private const float Low = 0.25f;

    private readonly Label _label;
    private readonly Piece _usual;
    private readonly Piece? _low;

    /// <summary>It is filled with energy, experience or time.</summary>
    public Gauge(Kit kit, string filling) : base(kit.Piece("bar-track"), kit.Piece($"bar-{filling}"))
    {
        _usual = Filling;
        _low = filling == "energy" ? kit.Piece("bar-energy-low") : null;
        _label = new Label("", kit.Text("gauge")) { Anchor = Anchor.Middle };
        Rim = kit.Inside("bar-track");
        LeastLength = 40;
        Children = [_label];
    }

    public string Text { get => _label.Text; set => _label.Text = value; }

    /// <summary>Runs to this share and says both numbers.</summary>
    public void Show(int now, int most)
    {
        Value = most > 0 ? now / (float)most : 0;
        Filling = _low is not null && Value < Low ? _low : _usual;
        Text = $"{now}/{most}";
    }
}
