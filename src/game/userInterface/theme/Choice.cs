namespace userInterface;

/// <summary>An answer in a dialogue, open or locked. Long texts take two lines.</summary>
public class Choice : UIButton
{
    private readonly Label _words;
    private readonly Row _asked = new() { Spacing = 20, Align = Anchor.Left };

    public Choice(UITheme theme, string text, bool isLocked = false)
    {
        string piece = isLocked ? "choice-locked" : "choice";
        Color color = theme.Color(isLocked ? "locked" : "ink");
        _words = new Label(text, theme.Text("answer") with { Color = color })
        {
            Width = Length.Fill,
            LongStyle = theme.Text("longAnswer") with { Color = color },
            MaxLines = 2,
        };
        Look = theme.Look(piece);
        Padding = theme.Inside(piece);
        Children = [new Row { Width = Length.Fill, Spacing = 16, Align = Anchor.Left, Children = [_words, _asked] }];
    }

    public string Text { get => _words.Text; set => _words.Text = value; }

    /// <summary>Price or requirements of the answer, shown at its right.</summary>
    public IReadOnlyList<Element> Asked { get => _asked.Children; init => _asked.Children = value; }
}
