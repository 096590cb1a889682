using SkiaSharp;

namespace engine;

/// <summary>
/// What pictures are cut from. Its lines are read once, when its first pixels are wanted, and then serve for every size.
/// </summary>
/// <param name="bounds">Its view box.</param>
/// <param name="draw">Draws its lines.</param>
/// <param name="isStandIn">Whether it stands in for one that cannot be read.</param>
/// <param name="fitsPixels">Whether its lines are not the same for every size, since it puts them on whole pixels.</param>
internal sealed class Drawing(Rect bounds, Action<SKCanvas> draw, bool isStandIn = false, bool fitsPixels = false)
{
    private readonly Lazy<SKPicture> _lines = new(() =>
    {
        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(new SKRect(bounds.X, bounds.Y, bounds.Right, bounds.Bottom)));
        return recorder.EndRecording();
    });

    public Rect Bounds { get; } = bounds;

    /// <summary>The bounds of what it is a section of.</summary>
    public Rect Whole { get; private init; } = bounds;
    public bool IsStandIn => isStandIn;

    /// <summary>It is made of pixels. They are read anew for each size: a full one would take 15 MB as long as it is known.</summary>
    public bool IsPhoto { get; init; }

    public Drawing Section(Rect part) => new(part, DrawOn, isStandIn, fitsPixels: true) { Whole = Bounds, IsPhoto = IsPhoto };

    public void DrawOn(SKCanvas canvas)
    {
        if (fitsPixels || IsPhoto) draw(canvas);
        else canvas.DrawPicture(_lines.Value);
    }
}
