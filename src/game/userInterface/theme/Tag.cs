namespace userInterface;

/// <summary>A short label on a card.</summary>
public class Tag : Image
{
    private readonly Label _word;

    public Tag(UITheme theme, string word) : base(theme.Picture("tag"))
    {
        _word = new Label(word, theme.Text("small")) { Wraps = false };
        Padding = theme.Inside("tag");
        Align = Anchor.Middle;
        Children = [_word];
    }

    public string Text { get => _word.Text; set => _word.Text = value; }
}
