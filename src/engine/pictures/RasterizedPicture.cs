using System.Numerics;

namespace engine;

/// <summary>
/// A drawing rasterized at one size: requested, made in the background by the <see cref="Rasterizer"/>, then placed on a page.
/// </summary>
internal sealed class RasterizedPicture(RasterCache owner, Drawing drawing, float scale)
{
    private readonly TaskCompletionSource _placed = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly Rect _pixels = Rasterizer.PixelsOf(drawing, scale);
    private AtlasPage? _page;
    private Vector2 _toPage;

    /// <summary>
    /// Size on the page in pixels, with a margin of 1 on each side, since the graphics card interpolates between pixels.
    /// </summary>
    public int Width => (int)_pixels.Width + 2;
    public int Height => (int)_pixels.Height + 2;
    public int Bytes => 4 * Width * Height;

    /// <summary>The texture to draw from, or null while the pixels are being made.</summary>
    public TexturePage? Page => _page?.Page;
    public bool IsUnderWay => _page is null;
    public bool IsReady => _page is { IsGone: false };
    public bool IsGone => _page is { IsGone: true };
    public bool IsKept => owner.IsPinned(this);
    public Task Placed => _placed.Task;
    public long LastFrame { get; private set; }

    public bool IsMadeFor(float wanted) => MisfitAt(wanted) < 1.0001f && (_page is null or { IsClosing: false, IsGone: false });
    public bool IsBlurredAt(float wanted) => wanted > 2 * scale;

    /// <summary>Factor by which it is too large or too small.</summary>
    public float MisfitAt(float wanted) => MathF.Max(scale / wanted, wanted / scale);

    public Pixels Make() => Rasterizer.Print(drawing, scale);

    public void Place(AtlasPage page, int x, int y, Pixels pixels, long frame)
    {
        page.Page.Write(new PagePatch(x, y, pixels));
        _toPage = new Vector2(x + 1, y + 1) - _pixels.Corner;
        _page = page;
        LastFrame = frame;
        _placed.SetResult();
    }

    /// <summary>
    /// Where a part of the drawing lies on the page, and the area that its pixels cover. Null while they are being made.
    /// </summary>
    public (Region Region, Rect Covers)? Cut(Rect part, long frame)
    {
        if (_page is null) return null;

        LastFrame = frame;
        Rect cut = Rasterizer.PixelsOf(part, scale).Shared(_pixels);
        var onPage = new Rect(cut.Corner + _toPage, cut.Size);
        return (new Region(_page.Page, onPage), new Rect(cut.Corner / scale, cut.Size / scale));
    }
}
