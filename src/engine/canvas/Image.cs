using System.Numerics;

namespace engine;

/// <summary>Shows a picture, which may be the ground on which others lie: a panel, a card.</summary>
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

    /// <summary>Words without the paper under them would hang in the air. Painted unseen, they are ready when the paper is.</summary>
    protected override void PaintChildren(in Brush brush) =>
        base.PaintChildren(Piece is { Picture.HasPixels: false } ? brush.Faded(0) : brush);

    protected override bool Covers(Vector2 point) => new Rect(default, Size).Contains(point);
}
