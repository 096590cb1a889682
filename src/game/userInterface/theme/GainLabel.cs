namespace userInterface;

/// <summary>Shows by how much a stat changes: green for a gain, red for a loss, pale for 0.</summary>
public sealed class GainLabel : Label
{
    private readonly Color _gainColor;
    private readonly Color _lossColor;
    private readonly Color _zeroColor;

    public GainLabel(UITheme theme, float size = 30) : base("", theme.Style("answer") with { Size = size })
    {
        _gainColor = theme.Color("gain");
        _lossColor = theme.Color("refused");
        _zeroColor = theme.Color("off");
        Wraps = false;
    }

    public int Amount
    {
        set
        {
            Text = value == 0 ? "0" : UITheme.FormatChange(value);
            Style = Style with { Color = value switch { > 0 => _gainColor, < 0 => _lossColor, _ => _zeroColor } };
        }
    }
}
