namespace userInterface;

/// <summary>The window of a pop-up: paper with a batik hem and a flower on its corner.</summary>
public class PopUpWindow : PaperWindow
{
    // Space from the content to the lower edge, including the hem.
    private const float BottomPadding = 96;

    private readonly UIPicture _flower;
    private readonly Rect _flowerBounds;

    public PopUpWindow(UITheme theme) : base(theme.Picture("speech-box"), theme.GetPadding("speech-box"))
    {
        _flower = theme.Picture("sprig");
        _flowerBounds = new Rect(-56, -64, _flower.Size.X, _flower.Size.Y);
        Anchor = Anchor.Center;
        Padding = Padding with { Bottom = BottomPadding };
    }

    protected override void Paint(in DrawContext context)
    {
        base.Paint(context);
        context.Draw(_flower, _flowerBounds);
    }
}
