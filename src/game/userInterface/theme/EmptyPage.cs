namespace userInterface;

/// <summary>Placeholder for an empty list: a text below the sleeping goose Eni.</summary>
public sealed class EmptyPage : Column
{
    private const float WidestLine = 560;

    public EmptyPage(UITheme theme, string words)
    {
        (Anchor, Align, Spacing) = (Anchor.Middle, Anchor.Top, 12);
        Children =
        [
            new SleepingEni(theme) { Width = 330, Height = 150 },
            new Label(words, theme.Text("text")) { MaxWidth = WidestLine, TextAlign = TextAlign.Middle },
        ];
    }
}
