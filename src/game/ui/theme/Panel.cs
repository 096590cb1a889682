namespace userInterface;

/// <summary>A window of paper. With a title it has a heading: terracotta for the player's own things, indigo for others.</summary>
public class Panel : Image
{
    // Space from the upper edge to the content below a heading.
    private const float HeadingRoom = 144;

    private readonly PanelHeading? _heading;

    public Panel(Kit kit) : this(kit.Piece("panel"), kit.Inside("panel")) { }

    public Panel(Kit kit, string title, string? icon = null, bool isIndigo = false) : this(kit)
    {
        _heading = new PanelHeading(kit, title, icon, isIndigo);
        Padding = Padding with { Top = HeadingRoom };
    }

    /// <summary>For a window with another background.</summary>
    private protected Panel(Piece piece, Edges inside) : base(piece) => Padding = inside;

    /// <summary>Text of the heading. Empty without one.</summary>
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
