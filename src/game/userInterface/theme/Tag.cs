/*
 * Puts a small label that doesn't wrap at the centre of the tag picture, padded by the theme; Text
 * passes straight through to that label.
 */
namespace userInterface;

/// <summary>A short label on a card.</summary>
public class Tag : Image
{
    private readonly Label _label;

    public Tag(UITheme theme, string text) : base(theme.Picture("tag"))
    {
        _label = new Label(text, theme.Style("small")) { Wraps = false };
        Padding = theme.GetPadding("tag");
        Align = Anchor.Center;
        Children = [_label];
    }

    public string Text { get => _label.Text; set => _label.Text = value; }
}
