namespace userInterface;

/// <summary>
/// Painted window of paper on a panel or pop-up. With a title it has a heading: terracotta for the player's own things, indigo for
/// others.
/// </summary>
public class PaperWindow : Image
{
    // Space from the upper edge to the content below a heading.
    private const float HeadingHeight = 144;

    private readonly WindowHeading? _heading;

    public PaperWindow(UITheme theme) : this(theme.Picture("panel"), theme.GetPadding("panel")) { }

    public PaperWindow(UITheme theme, string title, string? icon = null, bool isIndigo = false) : this(theme)
    {
        _heading = new WindowHeading(theme, title, icon, isIndigo);
        Padding = Padding with { Top = HeadingHeight };
    }

    /// <summary>Creates a window with another background and no heading.</summary>
    private protected PaperWindow(UIPicture picture, Edges padding) : base(picture) => Padding = padding;

    /// <summary>Text of the heading. Without a heading, it is empty and can't be set.</summary>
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
