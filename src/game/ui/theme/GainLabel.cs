namespace userInterface;

/// <summary>Shows by how much a stat changes: green for a gain, red for a loss.</summary>
public sealed class GainLabel : Label
{
    private readonly Color _more;
    private readonly Color _less;
    private readonly Color _nothing;

    public GainLabel(Kit kit, float size = 30) : base("", kit.Text("answer") with { Size = size })
    {
        (_more, _less, _nothing) = (kit.Color("gain"), kit.Color("refused"), kit.Color("off"));
        Wraps = false;
    }

    public int Amount
    {
        set
        {
            Text = value == 0 ? "0" : Kit.Signed(value);
            Style = Style with { Color = value switch { > 0 => _more, < 0 => _less, _ => _nothing } };
        }
    }
}
