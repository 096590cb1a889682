using System.Collections.Concurrent;

namespace engine;

/// <summary>
/// A texture with one picture or many. It holds only the size, and new pixels until the renderer takes them. The renderer owns
/// the texture itself, so that everything else works without a graphics device.
/// </summary>
public sealed class TexturePage(int width, int height)
{
    // A graphics card takes this much without delaying a frame.
    private const int MaxPatchBytes = 1 << 20;

    private readonly ConcurrentQueue<PagePatch> _patches = new();

    /// <summary>A single white pixel, for plain areas. Built into every renderer.</summary>
    public static readonly TexturePage White = CreateWhite();

    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>Whether the page isn't drawn any more, so the renderer can delete its texture.</summary>
    public bool IsFreed { get; private set; }

    /// <summary>Adds new pixels. A large patch is split into several smaller ones.</summary>
    public void Write(PagePatch patch)
    {
        int height = patch.Pixels.Height;
        int maxRows = Math.Max(1, MaxPatchBytes / (4 * patch.Pixels.Width));
        for (int row = 0; row < height; row += maxRows)
        {
            _patches.Enqueue(patch with { Row = row, Rows = Math.Min(maxRows, height - row) });
        }
    }

    public bool TryTake(out PagePatch patch) => _patches.TryDequeue(out patch);
    public void Free() => IsFreed = true;

    private static TexturePage CreateWhite()
    {
        var page = new TexturePage(1, 1);
        var pixels = new Pixels(1, 1);
        pixels.Bytes.Fill(255);
        page.Write(new PagePatch(0, 0, pixels));
        return page;
    }
}

/// <summary>
/// New pixels for a part of a page, and which of their rows to copy. The receiver of the last rows disposes of the pixels.
/// </summary>
public readonly record struct PagePatch(int X, int Y, Pixels Pixels)
{
    public int Row { get; init; }
    public int Rows { get; init; }
    public bool IsLast => Row + Rows == Pixels.Height;
}
