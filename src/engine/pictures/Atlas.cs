namespace engine;

/// <summary>
/// Packs prints onto pages that they share. Once these fill their room, whatever has not been drawn for the longest
/// time goes first; what is being drawn never does.
/// </summary>
internal sealed class Atlas
{
    private const int Side = 2048;
    private const long Room = 256L << 20;

    private readonly List<AtlasPage> _pages = [];

    public void Place(Print print, byte[] pixels, long frame)
    {
        // A large one would leave little for others, and goes alone.
        bool isLarge = Math.Max(print.Width, print.Height) > Side / 2;
        if (!isLarge && _pages.Exists(page => page.TryPlace(print, pixels, frame))) return;

        var page = new AtlasPage(isLarge ? print.Width : Side, isLarge ? print.Height : Side);
        Shrink(Room - page.Bytes, frame);
        _pages.Add(page);
        page.TryPlace(print, pixels, frame);
    }

    /// <summary>Lets go of what the last frame did not draw, until the rest fits into so many bytes.</summary>
    public void Shrink(long mostBytes, long frame)
    {
        long tooMuch = _pages.Sum(page => page.Bytes) - mostBytes;
        foreach (AtlasPage page in _pages.OrderBy(page => page.LastFrame).ToArray())
        {
            if (tooMuch <= 0 || page.LastFrame >= frame - 1) break;
            page.Page.Free();
            _pages.Remove(page);
            tooMuch -= page.Bytes;
        }

        // Few pictures must not hold a page for ever: they get a new place, and their old pixels serve until then.
        AtlasPage? emptiest = _pages.MinBy(page => page.ShareDrawn(frame));
        if (tooMuch > 0 && emptiest?.ShareDrawn(frame) < 0.25f) emptiest.IsClosing = true;
    }
}
