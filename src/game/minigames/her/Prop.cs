namespace minigame;

/// <summary>A picture on the screen of a mini-game. It lies there with its 0,0, and turns and grows about that point.</summary>
public class Prop : Element
{
    private readonly float _scale;

    /// <param name="piece">What is seen. There may be nothing yet.</param>
    /// <param name="x">Where its 0,0 lies.</param>
    /// <param name="y">The same, downwards.</param>
    /// <param name="scale">How large it is at rest. It is sharp in that size.</param>
    public Prop(Piece? piece, float x = 0, float y = 0, float scale = 1)
    {
        _scale = scale;
        Piece = piece;
        (X, Y) = (x, y);
        Width = Height = 0;
        Anchor = Anchor.TopLeft;
    }

    public Piece? Piece { get; set; }

    /// <summary>Has these drawn, of which it will show one or the other: so it never blinks when it changes.</summary>
    public void Prepare(IEnumerable<Piece> pieces)
    {
        Stage stage = Stage.Current;
        stage.Pictures.Prepare(pieces.Select(static piece => piece.Picture), stage.Canvases.PixelsPerUnit * _scale).LogFailure(stage.Log);
    }

    protected override void Paint(in Brush brush) => Draw(brush, Piece);

    protected void Draw(in Brush brush, Piece? piece)
    {
        if (piece is null) return;

        Rect bounds = piece.Picture.Bounds;
        brush.Draw(piece, new Rect(bounds.Corner * _scale, bounds.Size * _scale));
    }
}
