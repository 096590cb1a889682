namespace engine;

/// <summary>
/// Packs rasterized pictures onto shared texture pages (texture atlas). When the memory budget is reached, the pages not drawn for
/// the longest time are freed first, but none that are still on the screen.
/// </summary>
internal sealed class Atlas
{
    // Some graphics cards are slow to allocate larger textures.
    private const int PageWidth = 2048, PageHeight = 1024;

    // In bytes: enough for the widest street on a large screen, and the place that the player has just left.
    private const long Budget = 96L << 20;

    // A page is closed if less of its area is drawn, and memory is short.
    private const float MinDrawnFraction = 0.25f;

    private readonly List<AtlasPage> _pages = [];

    public void Place(RasterizedPicture raster, Pixels pixels, long shownFrame)
    {
        // Large pictures get a page of their own.
        bool isLarge = Math.Max(raster.Width, raster.Height) > PageHeight;
        if (!isLarge && _pages.Exists(page => page.TryPlace(raster, pixels, shownFrame))) return;

        (int width, int height) = isLarge ? (raster.Width, raster.Height) : (PageWidth, PageHeight);
        AtlasPage page = CreateOrReusePage(width, height, shownFrame);
        _pages.Add(page);
        page.TryPlace(raster, pixels, shownFrame);
    }

    /// <summary>
    /// Frees the page of a picture that is alone on it. On a shared page, the pixels stay until the whole page is freed.
    /// </summary>
    public void Free(RasterizedPicture raster)
    {
        if (_pages.Find(page => page.ContainsOnly(raster)) is not { } page) return;
        _pages.Remove(page);
        page.Free();
    }

    /// <summary>Frees pages that are not on the screen, until the others take at most this many bytes.</summary>
    public void Shrink(long maxBytes, long shownFrame)
    {
        long excessBytes = _pages.Sum(page => page.Bytes) - maxBytes;
        foreach (AtlasPage page in PagesNotShown(shownFrame))
        {
            if (excessBytes <= 0) break;
            _pages.Remove(page);
            page.Free();
            excessBytes -= page.Bytes;
        }

        if (excessBytes <= 0) return;

        // Pages that are hardly drawn any more are closed: their pictures are made again on another page, and drawn from the old
        // one until then.
        foreach (AtlasPage page in _pages) page.IsClosing |= !page.IsPinned && page.DrawnFraction(shownFrame) < MinDrawnFraction;
    }

    /// <summary>Reuses an old page of this size if the budget is reached. A new texture can stall the whole system.</summary>
    private AtlasPage CreateOrReusePage(int width, int height, long shownFrame)
    {
        long bytes = 4L * width * height;
        bool isFull = _pages.Sum(page => page.Bytes) + bytes > Budget;
        AtlasPage? old = isFull ? Array.Find(PagesNotShown(shownFrame), page => page.Width == width && page.Height == height) : null;
        if (old is not null) _pages.Remove(old);
        Shrink(Budget - bytes, shownFrame);
        return old?.ReuseTexture() ?? new AtlasPage(new TexturePage(width, height));
    }

    /// <summary>Pages that are not on the screen, oldest first.</summary>
    private AtlasPage[] PagesNotShown(long shownFrame) =>
        [.. _pages.Where(page => page.LastDrawnFrame < shownFrame && !page.IsPinned).OrderBy(page => page.LastDrawnFrame)];
}
