using System.Numerics;

namespace cutscene;

/// <summary>
/// A picture that fills the window, whatever shape that has: it is cropped, and never stretched. At first it may show only what
/// matters most. Then it draws back, slowly, until all of it is seen.
/// </summary>
public sealed class FullPicture : Element
{
    private const float LookSeconds = 1;
    private const float DrawBackSeconds = 5;

    private readonly Piece _picture;
    private readonly Rect _firstView;
    private readonly bool _drawsBack;
    private double? _start;

    /// <param name="picture">The whole picture.</param>
    /// <param name="firstView">The part of it that is seen first, in its own units; without one it stands still.</param>
    public FullPicture(Piece picture, Rect? firstView = null)
    {
        _picture = picture;
        _drawsBack = firstView is not null;
        _firstView = firstView ?? picture.Picture.Bounds;
        Width = Height = Length.Fill;
    }

    /// <summary>What is seen of a picture in a window of this shape.</summary>
    /// <param name="whole">The picture.</param>
    /// <param name="firstView">What matters most in it.</param>
    /// <param name="window">The size of the window, in any units.</param>
    /// <param name="share">How far it has drawn back, from 0 to 1.</param>
    public static Rect ViewOf(Rect whole, Rect firstView, Vector2 window, float share)
    {
        Vector2 most = window * MathF.Min(whole.Width / window.X, whole.Height / window.Y);
        Vector2 least = window * MathF.Max(firstView.Width / window.X, firstView.Height / window.Y);
        Vector2 size = Vector2.Lerp(Vector2.Min(least, most), most, share);
        Vector2 corner = Vector2.Clamp(firstView.Middle - size / 2, whole.Corner, whole.Corner + whole.Size - size);
        return new Rect(corner, size);
    }

    protected override void Paint(in Brush brush)
    {
        _start ??= brush.Now;
        float seconds = (float)(brush.Now - _start.Value) - LookSeconds;
        float share = _drawsBack ? Ease.InOut(Math.Clamp(seconds / DrawBackSeconds, 0, 1)) : 1;
        Rect whole = _picture.Picture.Bounds, view = ViewOf(whole, _firstView, Size, share);

        // Always drawn in its own pixels, which then grow or shrink: a size of its own for each frame would cost a new print.
        float unit = 1 / brush.PixelsPerUnit, scale = Size.X / (view.Width * unit);
        brush.Moved((whole.Corner - view.Corner) * unit * scale).Scaled(scale, Vector2.Zero)
            .Draw(_picture, new Rect(default, whole.Size * unit));
    }
}
