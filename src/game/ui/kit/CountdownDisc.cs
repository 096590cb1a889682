/*
 * Uncovers a fill from the bottom up through a mask; it keeps no time itself, so each Show brings
 * the elapsed seconds.
 */
namespace userInterface;

/// <summary>Counts seconds down, and fills up meanwhile. It is as large as a <see cref="CloseButton"/>.</summary>
public sealed class CountdownDisc : Image
{
    private readonly Label _number;
    private readonly Mask _fill;

    public CountdownDisc(Kit kit) : base(kit.Piece("countdown"))
    {
        _fill = new Mask { Children = [new Image(kit.Piece("countdown-fill"))] };
        _number = new Label("", kit.Text("name")) { Name = "countdown", Anchor = Anchor.Middle, Y = -2 };
        Children = [_fill, _number];
    }

    public void Show(float elapsed, float seconds)
    {
        // At 2 of 8 seconds a quarter is filled, the mask begins three quarters down, and the
        // number says 6.
        float height = Piece!.Size.Y, filled = height * elapsed / seconds;
        _fill.ShapePlace = new Rect(0, height - filled, Piece.Size.X, filled);
        _number.Text = $"{MathF.Round(seconds - elapsed)}";
    }
}
