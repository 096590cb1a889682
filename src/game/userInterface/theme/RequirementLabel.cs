namespace userInterface;

/// <summary>Shows a requirement, for example of a locked answer: icon and amount, red if the requirement isn't met.</summary>
public class RequirementLabel : Row
{
    private const float IconSize = 48;

    public RequirementLabel(UITheme theme, UIPicture icon, int amount, bool isMet)
    {
        Spacing = 8;
        Align = Anchor.Left;
        Children =
        [
            new Image(icon) { Width = IconSize, Height = IconSize },
            new Label(UITheme.FormatNumber(amount), theme.Style("answer") with { Color = theme.Color(isMet ? "ink" : "refused") }),
        ];
    }
}
