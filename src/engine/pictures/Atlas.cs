namespace engine;

/// <summary>
/// Packs prints onto pages that they share. Once these fill their room, whatever has not been drawn for the longest
/// time goes first; what is <c>seen</c>, since it was drawn in that frame or later, never does.
/// </summary>
internal sealed class Atlas
{
    // Some cards take their time to find room for a larger one.
    private const int PageWidth = 2048, PageHeight = 1024;

    // The widest street on a large screen, and the place from which she has just come.
    private const long Room = 96L << 20;

    private readonly List<AtlasPage> _pages = [];

    public void Place(Print print, Pixels pixels, long seen)
    {
        // A large one would leave little for others, and goes alone.
        bool isLarge = Math.Max(print.Width, print.Height) > PageHeight;
        if (!isLarge && _pages.Exists(page => page.TryPlace(print, pixels, seen))) return;

        AtlasPage page = isLarge ? Begin(print.Width, print.Height, seen) : Begin(PageWidth, PageHeight, seen);
        _pages.Add(page);
        page.TryPlace(print, pixels, seen);
    }

    /// <summary>Lets go of a print that has a page of its own. Others go with those beside them.</summary>
    public void Free(Print print)
    {
        if (_pages.Find(page => page.IsOnlyFor(print)) is not { } page) return;
        _pages.Remove(page);
        page.Close();
    }

    /// <summary>Lets go of what is not seen, until the rest fits into so many bytes.</summary>
    public void Shrink(long mostBytes, long seen)
    {
        long tooMuch = _pages.Sum(page => page.Bytes) - mostBytes;
        foreach (AtlasPage page in Unseen(seen))
        {
            if (tooMuch <= 0) break;
            _pages.Remove(page);
            page.Close();
            tooMuch -= page.Bytes;
        }

        // Few pictures must not hold a page for ever: they get a new place, and their old pixels serve until then.
        if (tooMuch <= 0) return;
        foreach (AtlasPage page in _pages) page.IsClosing |= !page.IsKept && page.ShareDrawn(seen) < 0.25f;
    }

    /// <summary>Rather wipes an old page than takes a new one: for that the whole system may have to wait.</summary>
    private AtlasPage Begin(int width, int height, long seen)
    {
        long bytes = 4L * width * height;
        bool isFull = _pages.Sum(page => page.Bytes) + bytes > Room;
        AtlasPage? old = isFull ? Array.Find(Unseen(seen), page => page.Width == width && page.Height == height) : null;
        if (old is not null) _pages.Remove(old);
        Shrink(Room - bytes, seen);
        return old?.Wipe() ?? new AtlasPage(new Page(width, height));
    }

    /// <summary>The oldest first.</summary>
    private AtlasPage[] Unseen(long seen) =>
        [.. _pages.Where(page => page.LastFrame < seen && !page.IsKept).OrderBy(page => page.LastFrame)];
}
