namespace userInterface;

/// <summary>A window of paper. With a title it has a heading: terracotta for the player's own things, indigo for others.</summary>
public class Panel : Image
{
    // Space from the upper edge to the content below a heading.
    private const float HeadingHeight = 144;

    private readonly PanelHeading? _heading;

    public Panel(UITheme theme) : this(theme.Picture("panel"), theme.GetPadding("panel")) { }

    public Panel(UITheme theme, string title, string? icon = null, bool isIndigo = false) : this(theme)
    {
        _heading = new PanelHeading(theme, title, icon, isIndigo);
        Padding = Padding with { Top = HeadingHeight };
    }

    /// <summary>For a window with another background.</summary>
    private protected Panel(UIPicture picture, Edges padding) : base(picture) => Padding = padding;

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
            if (child is CloseButton close) close.PlaceOnCorner(Padding);
        }
    }

    protected override void Paint(in DrawContext context)
    {
        base.Paint(context);
        _heading?.Paint(context, Size.X);
    }
}
