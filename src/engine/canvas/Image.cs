using System.Numerics;

namespace engine;

/// <summary>Shows a picture. With children, the picture is their background, as in a panel.</summary>
public class Image : Element
{
    public Image() { }
    public Image(Piece? piece) => Piece = piece;

    public Piece? Piece { get; set => Change(ref field, value); }

    protected override Vector2 MeasureContent(Vector2 room) =>
        Vector2.Max(base.MeasureContent(room), Piece is null ? Vector2.Zero : Piece.Size - Padding.Size);

    protected override void Paint(in Brush brush)
    {
        if (Piece is not null) brush.Draw(Piece, new Rect(default, Size));
    }

    /// <summary>
    /// Hides the children until the background is loaded, as texts without it would look wrong. They are still drawn, but
    /// transparent, so that their own pictures are loaded meanwhile.
    /// </summary>
    protected override void PaintChildren(in Brush brush) =>
        base.PaintChildren(Piece is { Picture.HasPixels: false } ? brush.Faded(0) : brush);

    protected override bool Covers(Vector2 point) => new Rect(default, Size).Contains(point);
}
