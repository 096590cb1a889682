namespace engine;

/// <summary>Texture atlas for rendered glyphs. It consists of pages, which are filled in rows from top to bottom.</summary>
internal sealed class GlyphAtlas
{
    /// <summary>Width and height of a page. No glyph may be larger.</summary>
    public const int PageSize = 1024;

    // Together as large as the largest window, which is enough for a screen full of text. Further pages are added if needed, but all
    // are cleared before the next frame is drawn.
    private const int MaxPages = 8;

    private readonly List<TexturePage> _pages = [];
    private int _x;
    private int _y;
    private int _rowHeight;

    public bool HasTooManyPages => _pages.Count > MaxPages;

    public Region Add(Pixels pixels)
    {
        int width = pixels.Width, height = pixels.Height;
        if (_pages.Count == 0 || _x + width > PageSize) BeginRow();
        if (_pages.Count == 0 || _y + height > PageSize) BeginPage();

        TexturePage page = _pages[^1];
        page.Write(new PagePatch(_x, _y, pixels));
        var region = new Region(page, new Rect(_x, _y, width, height));
        _x += width;
        _rowHeight = Math.Max(_rowHeight, height);
        return region;
    }

    public void Clear()
    {
        foreach (TexturePage page in _pages) page.Free();
        _pages.Clear();
    }

    private void BeginRow()
    {
        _x = 0;
        _y += _rowHeight;
        _rowHeight = 0;
    }

    private void BeginPage()
    {
        _pages.Add(new TexturePage(PageSize, PageSize));
        _x = _y = _rowHeight = 0;
    }
}
