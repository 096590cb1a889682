namespace userInterface;

/// <summary>Says on the corner of a button how many are new. It is not seen while there are none.</summary>
public sealed class Badge : Image
{
    // How far it stands out over the corner.
    private const float Overhang = 13;

    private readonly Label _number;

    public Badge(Kit kit) : base(kit.Piece("badge-number"))
    {
        Anchor = Anchor.TopRight;
        X = Overhang;
        Y = -Overhang;
        Align = Anchor.Middle;
        Padding = kit.Inside("badge-number");
        IsVisible = false;
        _number = Add(new Label("", kit.Text("badge")));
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
}
