namespace userInterface;

/// <summary>The window of a pop-up: paper with a batik hem and a flower on its corner.</summary>
public class Note : Panel
{
    // Space from the content to the lower edge, including the hem.
    private const float HemRoom = 96;

    private readonly Piece _sprig;
    private readonly Rect _sprigPlace;

    public Note(Kit kit) : base(kit.Piece("speech-box"), kit.Inside("speech-box"))
    {
        _sprig = kit.Piece("sprig");
        _sprigPlace = new Rect(-56, -64, _sprig.Size.X, _sprig.Size.Y);
        Anchor = Anchor.Middle;
        Padding = Padding with { Bottom = HemRoom };
    }

    protected override void Paint(in Brush brush)
    {
        base.Paint(brush);
        brush.Draw(_sprig, _sprigPlace);
    }
}
