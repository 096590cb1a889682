namespace userInterface;

/// <summary>A window of paper. With a title it gets a batik heading: terracotta for what is hers, indigo for others.</summary>
public class Panel : Image
{
    // From the upper edge to the first row, below a heading.
    private const float HeadingRoom = 144;

    private readonly PanelHeading? _heading;

    public Panel(Kit kit) : this(kit.Piece("panel"), kit.Inside("panel")) { }

    public Panel(Kit kit, string title, string? icon = null, bool isIndigo = false) : this(kit)
    {
        _heading = new PanelHeading(kit, title, icon, isIndigo);
        Padding = Padding with { Top = HeadingRoom };
    }

    /// <summary>Made of another piece.</summary>
    private protected Panel(Piece piece, Edges inside) : base(piece) => Padding = inside;

    /// <summary>On its heading, if it has one.</summary>
    public string Title
    {
        get => _heading?.Title ?? "";
        set => _heading?.Title = value;
    }

    protected override void OnChildrenChanged()
    {
        foreach (Element child in Children)
        {
            if (child is CloseButton close) close.HangOnCorner(Padding);
        }
    }

    protected override void Paint(in Brush brush)
    {
        base.Paint(brush);
        _heading?.Paint(brush, Size.X);
    }
}
