using System.Numerics;

namespace userInterface;

/// <summary>The batik heading of a <see cref="PaperWindow"/>: a title, and an optional icon before it.</summary>
internal sealed class WindowHeading(UITheme theme, string title, string? icon, bool isIndigo)
{
    private const float IconSize = 64;
    private const float IconGap = 20;

    private readonly UIPicture _background = theme.Picture(isIndigo ? "panel-header-indigo" : "panel-header");
    private readonly UIPicture? _icon = icon is null ? null : theme.Icon(icon);

    // Literal, since it may contain the name that the player has typed.
    private readonly TextBlock _title = new(theme.Stage.TextResources, theme.Style(isIndigo ? "titleIndigo" : "title"))
    {
        Text = title,
        IsLiteral = true,
    };

    private readonly float _centerY = (theme.Picture("panel-header").Size.Y - theme.GetPadding("panel-header").Bottom) / 2;

    public string Title { get => _title.Text; set => _title.Text = value; }

    public void Paint(in DrawContext context, float width)
    {
        context.Draw(_background, new Rect(0, 0, width, _background.Size.Y));
        float iconWidth = _icon is null ? 0 : IconSize + IconGap;
        float left = (width - iconWidth - _title.Size.X) / 2;
        if (_icon is not null) context.Draw(_icon, new Rect(left, _centerY - IconSize / 2, IconSize, IconSize));
        context.Draw(_title, new Vector2(left + iconWidth, _centerY - _title.Size.Y / 2));
    }
}
