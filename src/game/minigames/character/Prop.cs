namespace minigame;

/// <summary>A picture on the screen of a mini-game. It is positioned, rotated and scaled by its origin.</summary>
public class Prop : Element
{
    private readonly float _scale;

    /// <param name="piece">The picture, or null if it is set later.</param>
    /// <param name="x">Horizontal position of the origin.</param>
    /// <param name="y">Vertical position of the origin.</param>
    /// <param name="scale">Basic scale, for which the picture is rendered.</param>
    public Prop(Piece? piece, float x = 0, float y = 0, float scale = 1)
    {
        _scale = scale;
        Piece = piece;
        (X, Y) = (x, y);
        Width = Height = 0;
        Anchor = Anchor.TopLeft;
    }

    public Piece? Piece { get; set; }

    /// <summary>Renders pictures in advance, so that the element doesn't flicker when it changes between them.</summary>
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
