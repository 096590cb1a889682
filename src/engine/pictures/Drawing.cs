using SkiaSharp;

namespace engine;

/// <summary>
/// What pictures are cut from. Its lines are read once, when its first pixels are wanted, and then serve for every size.
/// </summary>
internal sealed class Drawing(Rect bounds, Action<SKCanvas> draw, bool isStandIn = false)
{
    private readonly Lazy<SKPicture> _lines = new(() =>
    {
        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(new SKRect(bounds.X, bounds.Y, bounds.Right, bounds.Bottom)));
        return recorder.EndRecording();
    });

    public Rect Bounds => bounds;
    public bool IsStandIn => isStandIn;

    public void DrawOn(SKCanvas canvas) => canvas.DrawPicture(_lines.Value);
}
