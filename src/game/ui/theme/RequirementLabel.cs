namespace userInterface;

/// <summary>Shows a requirement, such as that of a locked answer: icon and amount, red if it isn't met.</summary>
public class Need : Row
{
    private const float IconSize = 48;

    public Need(Kit kit, Piece icon, int amount, bool isMet)
    {
        Spacing = 8;
        Align = Anchor.Left;
        Children =
        [
            new Image(icon) { Width = IconSize, Height = IconSize },
            new Label(Kit.Number(amount), kit.Text("answer") with { Color = kit.Color(isMet ? "ink" : "refused") }),
        ];
    }
}
