using System.Collections.Concurrent;

namespace engine;

/// <summary>
/// One texture that many pictures share. It is only a size and the pixels that have come since the renderer last
/// looked: the renderer keeps the texture itself, so that all the rest works without a graphics device.
/// </summary>
public sealed class Page(int width, int height)
{
    private readonly ConcurrentQueue<PagePatch> _patches = new();

    /// <summary>One white pixel, for plain areas. Every renderer knows it.</summary>
    public static readonly Page White = MakeWhite();

    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>Nothing draws it any more: the renderer may drop its texture.</summary>
    public bool IsFreed { get; private set; }

    public void Write(PagePatch patch) => _patches.Enqueue(patch);
    public bool TryTake(out PagePatch patch) => _patches.TryDequeue(out patch);
    public void Free() => IsFreed = true;

    private static Page MakeWhite()
    {
        var page = new Page(1, 1);
        var pixels = new Pixels(1, 1);
        pixels.Bytes.Fill(255);
        page.Write(new PagePatch(0, 0, pixels));
        return page;
    }
}

/// <summary>New pixels for a part of a page. Whoever takes the patch disposes of them.</summary>
public readonly record struct PagePatch(int X, int Y, Pixels Pixels);

/// <summary>A part of a page, in pixels.</summary>
public readonly record struct Region(Page Page, Rect Pixels)
{
    public static Region White => new(Page.White, new Rect(0, 0, 1, 1));
}
