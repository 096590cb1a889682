namespace userInterface;

/// <summary>An entry in a to-do list, with a check mark.</summary>
public class PointText : Row
{
    private const float MarkSize = 40;

    private readonly UITheme _theme;
    private readonly Image _mark = new() { Width = MarkSize, Height = MarkSize };
    private readonly Image _icon = new() { Width = MarkSize, Height = MarkSize };
    private readonly Label _text;

    public PointText(UITheme theme)
    {
        _theme = theme;
        _text = new Label("", theme.Text("small"));
        Spacing = 12;
        Align = Anchor.Left;
        Children = [_mark, _icon, _text];
    }

    public void Set(string text, UIPicture? icon, bool complete)
    {
        _text.Text = text;
        _icon.Source = icon;
        _icon.IsVisible = icon is not null;
        Mark(complete);
        IsVisible = true;
    }

    public void Unset() => IsVisible = false;
    public void SetComplete() => Mark(true);
    public void SetUnComplete() => Mark(false);

    private void Mark(bool isComplete)
    {
        _mark.Source = _theme.Icon(isComplete ? "check" : "open");
        _text.Style = _text.Style with { Color = _theme.Color(isComplete ? "off" : "ink") };
    }
}
