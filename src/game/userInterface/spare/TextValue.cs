/*
 * Places two labels in a row, 16 units apart: a title in the small style and, to its right, a
 * value in the answer style. Both start empty, and each can be set alone.
 */
namespace userInterface;

/// <summary>A label with a value behind it. Not used by the game.</summary>
public sealed class TextValue : Row
{
    private readonly Label _title;
    private readonly Label _value;

    public TextValue(UITheme theme)
    {
        _title = new Label("", theme.Style("small"));
        _value = new Label("", theme.Style("answer"));
        Spacing = 16;
        Align = Anchor.Left;
        Children = [_title, _value];
    }

    public void Set(string title, string value)
    {
        SetText(title);
        SetValueText(value);
    }

    public void SetText(string title) => _title.Text = title;
    public void SetValueText(string value) => _value.Text = value;
}
