using System.Numerics;

namespace userInterface;

/// <summary>The batik heading of a panel, with its title and an optional icon before it.</summary>
internal sealed class PanelHeading(Kit kit, string title, string? icon, bool isIndigo)
{
    private const float IconSize = 64;
    private const float IconGap = 20;

    private readonly Piece _cloth = kit.Piece(isIndigo ? "panel-header-indigo" : "panel-header");
    private readonly Piece? _icon = icon is null ? null : kit.Icon(icon);

    // Literal, since it may contain the name that the player has typed.
    private readonly TextBlock _title = new(kit.Stage.Texts, kit.Text(isIndigo ? "titleIndigo" : "title"))
    {
        Text = title,
        IsLiteral = true,
    };

    private readonly float _middle = (kit.Piece("panel-header").Size.Y - kit.Inside("panel-header").Bottom) / 2;

    public string Title { get => _title.Text; set => _title.Text = value; }

    public void Paint(in Brush brush, float width)
    {
        brush.Draw(_cloth, new Rect(0, 0, width, _cloth.Size.Y));
        float iconRoom = _icon is null ? 0 : IconSize + IconGap;
        float left = (width - iconRoom - _title.Size.X) / 2;
        if (_icon is not null) brush.Draw(_icon, new Rect(left, _middle - IconSize / 2, IconSize, IconSize));
        brush.Draw(_title, new Vector2(left + iconRoom, _middle - _title.Size.Y / 2));
    }
}
