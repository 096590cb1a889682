/*
 * Shows a row of check mark, optional icon and text that can be reused: Set replaces the contents
 * and makes the row visible again, while the completion methods change only the mark and the text
 * colour.
 */
namespace userInterface;

/// <summary>An entry in a to-do list, with a check mark. Not used by the game.</summary>
public class PointText : Row
{
    private const float IconSize = 40;

    private readonly UITheme _theme;
    private readonly Image _checkMark = new() { Width = IconSize, Height = IconSize };
    private readonly Image _icon = new() { Width = IconSize, Height = IconSize };
    private readonly Label _text;

    public PointText(UITheme theme)
    {
        _theme = theme;
        _text = new Label("", theme.Style("small"));
        Spacing = 12;
        Align = Anchor.Left;
        Children = [_checkMark, _icon, _text];
    }

    public void Set(string text, UIPicture? icon, bool complete)
    {
        _text.Text = text;
        _icon.Source = icon;
        _icon.IsVisible = icon is not null;
        ShowComplete(complete);
        IsVisible = true;
    }

    /// <summary>
    /// Keeps the old contents, which a later Set overwrites.
    /// </summary>
    public void Unset() => IsVisible = false;
    public void SetComplete() => ShowComplete(true);
    public void SetUnComplete() => ShowComplete(false);

    private void ShowComplete(bool isComplete)
    {
        _checkMark.Source = _theme.Icon(isComplete ? "check" : "open");
        // Recolours a copy of the style, so other labels with the theme's "small" style keep their
        // colour.
        _text.Style = _text.Style with { Color = _theme.Color(isComplete ? "off" : "ink") };
    }
}
