using System.Numerics;

namespace userInterface;

/// <summary>A window of paper. With a title it gets a batik header: terracotta for what is hers, indigo for others.</summary>
public class Panel : Image
{
    // From the upper edge to the first row, below a header.
    private const float HeaderRoom = 144;
    private const float IconSize = 64;
    private const float IconGap = 20;

    private readonly Kit _kit;
    private readonly Piece? _header;
    private readonly Piece? _icon;
    private readonly TextBlock? _title;

    public Panel(Kit kit) : base(kit.Piece("panel"))
    {
        _kit = kit;
        Padding = kit.Inside("panel");
    }

    public Panel(Kit kit, string title, string? icon = null, bool isIndigo = false) : this(kit)
    {
        _header = kit.Piece(isIndigo ? "panel-header-indigo" : "panel-header");
        _icon = icon is null ? null : kit.Icon(icon);
        _title = new TextBlock(kit.Stage.Texts, kit.Text(isIndigo ? "titleIndigo" : "title")) { Text = title };
        Padding = Padding with { Top = HeaderRoom };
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
        if (_title is null) return;

        brush.Draw(_header!, new Rect(0, 0, Size.X, _header!.Size.Y));
        float icon = _icon is null ? 0 : IconSize + IconGap;
        float middle = (_header.Size.Y - _kit.Inside("panel-header").Bottom) / 2;
        float left = (Size.X - icon - _title.Size.X) / 2;
        if (_icon is not null) brush.Draw(_icon, new Rect(left, middle - IconSize / 2, IconSize, IconSize));
        brush.Draw(_title, new Vector2(left + icon, middle - _title.Size.Y / 2));
    }
}
