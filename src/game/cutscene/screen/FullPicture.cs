using System.Numerics;

namespace cutscene;

/// <summary>
/// A picture that fills the window. It is cropped to the window's shape, never stretched. It may begin with a detail and slowly
/// zoom out.
/// </summary>
public sealed class FullPicture : Element
{
    // Time for which only the detail is shown.
    private const float DetailSeconds = 1;
    private const float ZoomOutSeconds = 5;

    private readonly UIPicture _picture;
    private readonly Rect _firstView;
    private readonly bool _zoomsOut;
    private double? _start;

    /// <param name="picture">The whole picture.</param>
    /// <param name="firstView">The part that is shown first, in units of the picture. Null shows all of it at once.</param>
    public FullPicture(UIPicture picture, Rect? firstView = null)
    {
        _picture = picture;
        _zoomsOut = firstView is not null;
        _firstView = firstView ?? picture.Picture.Bounds;
        Width = Height = Length.Fill;
    }

    /// <summary>Computes the visible part of a picture.</summary>
    /// <param name="whole">Bounds of the picture.</param>
    /// <param name="firstView">The part that is shown first.</param>
    /// <param name="window">Size of the window, in any unit.</param>
    /// <param name="progress">Progress of the zoom, from 0 to 1.</param>
    public static Rect GetVisiblePart(Rect whole, Rect firstView, Vector2 window, float progress)
    {
        Vector2 maxSize = window * MathF.Min(whole.Width / window.X, whole.Height / window.Y);
        Vector2 minSize = window * MathF.Max(firstView.Width / window.X, firstView.Height / window.Y);
        Vector2 size = Vector2.Lerp(Vector2.Min(minSize, maxSize), maxSize, progress);
        Vector2 corner = Vector2.Clamp(firstView.Center - size / 2, whole.Corner, whole.Corner + whole.Size - size);
        return new Rect(corner, size);
    }

    protected override void Paint(in DrawContext context)
    {
        _start ??= context.Now;
        float seconds = (float)(context.Now - _start.Value) - DetailSeconds;
        float progress = _zoomsOut ? Ease.InOut(Math.Clamp(seconds / ZoomOutSeconds, 0, 1)) : 1;
        Rect whole = _picture.Picture.Bounds;
        Rect view = GetVisiblePart(whole, _firstView, Size, progress);

        // Draws the picture in its own size and scales the result, since each new size would have to be rendered anew.
        float pixelSize = 1 / context.PixelsPerUnit;
        float scale = Size.X / (view.Width * pixelSize);
        context.Moved((whole.Corner - view.Corner) * pixelSize * scale).Scaled(scale, Vector2.Zero)
            .Draw(_picture, new Rect(Vector2.Zero, whole.Size * pixelSize));
    }
}
