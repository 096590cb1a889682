namespace userInterface;

/// <summary>An answer in a dialogue, open or locked. Long texts take two lines.</summary>
public class Choice : UIButton
{
    private readonly Label _label;
    private readonly Row _requirements = new() { Spacing = 20, Align = Anchor.Left };

    public Choice(UITheme theme, string text, bool isLocked = false)
    {
        string pictureName = isLocked ? "choice-locked" : "choice";
        Color color = theme.Color(isLocked ? "locked" : "ink");
        _label = new Label(text, theme.Style("answer") with { Color = color })
        {
            Width = Length.Fill,
            LongStyle = theme.Style("longAnswer") with { Color = color },
            MaxLines = 2,
        };
        Look = theme.Look(pictureName);
        Padding = theme.GetPadding(pictureName);
        Children = [new Row { Width = Length.Fill, Spacing = 16, Align = Anchor.Left, Children = [_label, _requirements] }];
    }

    public string Text { get => _label.Text; set => _label.Text = value; }

    /// <summary>Price or requirements of the answer, shown at its right.</summary>
    public IReadOnlyList<Element> Requirements { get => _requirements.Children; init => _requirements.Children = value; }
}
