namespace userInterface;

/// <summary>Placeholder for an empty list: a text below the sleeping goose Eni.</summary>
public sealed class EmptyPage : Column
{
    private const float MaxTextWidth = 560;

    public EmptyPage(UITheme theme, string text)
    {
        Anchor = Anchor.Center;
        Align = Anchor.Top;
        Spacing = 12;
        Children =
        [
            new SleepingEni(theme) { Width = 330, Height = 150 },
            new Label(text, theme.Style("text")) { MaxWidth = MaxTextWidth, TextAlign = TextAlign.Center },
        ];
    }
}
