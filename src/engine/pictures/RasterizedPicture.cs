using System.Numerics;

namespace engine;

/// <summary>
/// A drawing rasterized at one size: requested, made in the background by the <see cref="Rasterizer"/>, then placed on a page.
/// </summary>
internal sealed class RasterizedPicture(RasterCache owner, Drawing drawing, float scale)
{
    private readonly TaskCompletionSource _placed = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly Rect _pixelBounds = Rasterizer.PixelBoundsOf(drawing, scale);
    private AtlasPage? _page;

    // Offset from the pixels of the drawing to those of the page.
    private Vector2 _toPage;

    /// <summary>Size on the page in pixels, including the margin.</summary>
    public int Width => (int)_pixelBounds.Width + 2 * Rasterizer.Margin;
    public int Height => (int)_pixelBounds.Height + 2 * Rasterizer.Margin;
    public int Bytes => 4 * Width * Height;

    /// <summary>The texture to draw from, or null while the pixels are being made.</summary>
    public TexturePage? Page => _page?.Page;
    public bool IsPending => _page is null;
    public bool IsReady => _page is { IsFreed: false };
    public bool IsFreed => _page is { IsFreed: true };
    public bool IsPinned => owner.IsPinned(this);
    public Task Placed => _placed.Task;
    public long LastDrawnFrame { get; private set; }

    /// <summary>Whether the pixels are sharp at this scale, apart from rounding errors, and will stay in memory.</summary>
    public bool FitsScale(float requestedScale) =>
        MismatchAt(requestedScale) < 1.0001f && (_page is null or { IsClosing: false, IsFreed: false });

    /// <summary>Whether the pixels are so few for this scale that the player sees it.</summary>
    public bool IsBlurredAt(float requestedScale) => requestedScale > 2 * scale;

    /// <summary>Factor by which the pixels are too large or too small for a scale.</summary>
    public float MismatchAt(float requestedScale) => MathF.Max(scale / requestedScale, requestedScale / scale);

    public Pixels Rasterize() => Rasterizer.Rasterize(drawing, scale);

    public void Place(AtlasPage page, int x, int y, Pixels pixels, long frame)
    {
        page.Page.Write(new PagePatch(x, y, pixels));
        _toPage = new Vector2(x + Rasterizer.Margin, y + Rasterizer.Margin) - _pixelBounds.Corner;
        _page = page;
        LastDrawnFrame = frame;
        _placed.SetResult();
    }

    /// <summary>
    /// The pixels of a part of the drawing, or null while they are being made. They count as drawn in this frame.
    /// </summary>
    public PicturePixels? PixelsOf(Rect part, long frame)
    {
        if (_page is null) return null;

        LastDrawnFrame = frame;
        Rect visible = Rasterizer.PixelBoundsOf(part, scale).Intersect(_pixelBounds);
        var onPage = new Rect(visible.Corner + _toPage, visible.Size);
        return new PicturePixels(new Region(_page.Page, onPage), new Rect(visible.Corner / scale, visible.Size / scale));
    }
}
