using SkiaSharp;

namespace engine;

/// <summary>
/// The vector drawing or photo behind one or more pictures. A vector drawing is recorded once, when its first pixels are needed,
/// then rasterized from that at every size.
/// </summary>
/// <param name="bounds">View box of the drawing.</param>
/// <param name="draw">Draws the content.</param>
/// <param name="isPlaceholder">Whether it is a placeholder for a file that can't be read.</param>
/// <param name="fitsPixels">Whether it aligns its content to whole pixels, and must be drawn anew for each size.</param>
internal sealed class Drawing(Rect bounds, Action<SKCanvas> draw, bool isPlaceholder = false, bool fitsPixels = false)
{
    private readonly Lazy<SKPicture> _recording = new(() =>
    {
        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(new SKRect(bounds.X, bounds.Y, bounds.Right, bounds.Bottom)));
        return recorder.EndRecording();
    });

    public Rect Bounds { get; } = bounds;

    /// <summary>Bounds of the whole drawing, of which this one may be a section.</summary>
    public Rect FullBounds { get; private init; } = bounds;
    public bool IsPlaceholder => isPlaceholder;

    /// <summary>Whether it is a PNG or JPEG file. Decoded anew for each size, since a full one would take 15 MB of memory.</summary>
    public bool IsPhoto { get; init; }

    public Drawing Section(Rect part) => new(part, DrawOn, isPlaceholder, fitsPixels: true) { FullBounds = Bounds, IsPhoto = IsPhoto };

    public void DrawOn(SKCanvas canvas)
    {
        if (fitsPixels || IsPhoto) draw(canvas);
        else canvas.DrawPicture(_recording.Value);
    }
}
