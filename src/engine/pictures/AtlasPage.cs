namespace engine;

/// <summary>A texture page of the atlas, with pictures side by side on shelves of different heights (shelf packing).</summary>
internal sealed class AtlasPage(TexturePage page)
{
    private readonly List<RasterizedPicture> _rasters = [];
    private readonly List<Shelf> _shelves = [];
    private int _bottom;

    public TexturePage Page => page;
    public int Width => page.Width;
    public int Height => page.Height;
    public long Bytes => 4L * Width * Height;
    public long LastDrawnFrame => _rasters.Max(raster => raster.LastDrawnFrame);

    /// <summary>Whether one of its pictures must stay in memory.</summary>
    public bool IsPinned => _rasters.Exists(static raster => raster.IsPinned);

    /// <summary>Whether the page was freed or reused, so its pixels are lost.</summary>
    public bool IsFreed { get; private set; }

    /// <summary>Whether the page takes no new pictures, and those on it are rasterized again on another page.</summary>
    public bool IsClosing { get; set; }

    /// <summary>Part of the page area whose pictures are on the screen, from 0 to 1.</summary>
    public float DrawnFraction(long shownFrame) =>
        _rasters.Where(raster => raster.LastDrawnFrame >= shownFrame).Sum(raster => (float)raster.Width * raster.Height) / Width / Height;

    public bool ContainsOnly(RasterizedPicture raster) => _rasters is [var only] && only == raster;

    public void Free()
    {
        IsFreed = true;
        page.Free();
    }

    /// <summary>Reuses the texture for a new, empty page.</summary>
    public AtlasPage ReuseTexture()
    {
        IsFreed = true;
        return new AtlasPage(page);
    }

    public bool TryPlace(RasterizedPicture raster, Pixels pixels, long frame)
    {
        if (IsClosing || FindShelf(raster.Width, raster.Height) is not { } shelf) return false;

        raster.Place(this, shelf.Right, shelf.Top, pixels, frame);
        shelf.Right += raster.Width;
        _rasters.Add(raster);
        return true;
    }

    private Shelf? FindShelf(int width, int height)
    {
        Shelf? lowest = _shelves.Where(shelf => shelf.Height >= height && shelf.Right + width <= Width).MinBy(shelf => shelf.Height);
        bool hasRoomBelow = _bottom + height <= Height;

        // Prefers a new shelf to one that would waste more than a third of its height.
        if (lowest is not null && (!hasRoomBelow || height * 3 >= lowest.Height * 2)) return lowest;
        return hasRoomBelow ? AddShelf(height) : null;
    }

    private Shelf AddShelf(int height)
    {
        var shelf = new Shelf(_bottom, height);
        _shelves.Add(shelf);
        _bottom += height;
        return shelf;
    }

    private sealed class Shelf(int top, int height)
    {
        public int Top => top;
        public int Height => height;
        public int Right { get; set; }
    }
}
