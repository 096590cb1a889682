namespace userInterface;

/// <summary>The window of a pop-up: paper with a batik hem and a flower on its corner.</summary>
public class PopUpPaper : Panel
{
    // Space from the content to the lower edge, including the hem.
    private const float HemRoom = 96;

    private readonly UIPicture _sprig;
    private readonly Rect _sprigPlace;

    public PopUpPaper(UITheme theme) : base(theme.Picture("speech-box"), theme.Inside("speech-box"))
    {
        _sprig = theme.Picture("sprig");
        _sprigPlace = new Rect(-56, -64, _sprig.Size.X, _sprig.Size.Y);
        Anchor = Anchor.Middle;
        Padding = Padding with { Bottom = HemRoom };
    }

    protected override void Paint(in DrawContext context)
    {
        base.Paint(context);
        context.Draw(_sprig, _sprigPlace);
    }
}
