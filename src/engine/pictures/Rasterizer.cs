using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace engine;

/// <summary>Rasterizes drawings.</summary>
internal static class Rasterizer
{
    // In pixels. Rounding errors must not add another row.
    private const float Tolerance = 0.01f;

    // Pixels per band. Larger drawings are split into bands for several cores.
    private const int PixelsOfABand = 500_000;

    /// <summary>
    /// The whole pixels under a part of a drawing, counted from its origin, so that all parts share one pixel grid.
    /// </summary>
    public static Rect PixelsOf(Rect part, float scale)
    {
        float x = MathF.Floor(part.X * scale + Tolerance), y = MathF.Floor(part.Y * scale + Tolerance);
        float right = MathF.Ceiling(part.Right * scale - Tolerance), bottom = MathF.Ceiling(part.Bottom * scale - Tolerance);
        return new Rect(x, y, MathF.Max(1, right - x), MathF.Max(1, bottom - y));
    }

    /// <summary>The pixels of a drawing or section. A pixel on the border of two sections belongs to the second one.</summary>
    public static Rect PixelsOf(Drawing drawing, float scale)
    {
        Rect part = drawing.Bounds, whole = drawing.Whole, pixels = PixelsOf(part, scale);
        Vector2 next = PixelsOf(new Rect(part.Right, part.Bottom, 0, 0), scale).Corner;
        float right = part.Right < whole.Right - Tolerance ? next.X : pixels.Right;
        float bottom = part.Bottom < whole.Bottom - Tolerance ? next.Y : pixels.Bottom;
        return new Rect(pixels.Corner, new Vector2(right, bottom) - pixels.Corner);
    }

    /// <summary>Rasterizes a drawing, with a margin of one pixel on each side.</summary>
    public static Pixels Print(Drawing drawing, float scale)
    {
        Rect place = PixelsOf(drawing, scale);
        int width = (int)place.Width + 2, height = (int)place.Height + 2;
        int bands = drawing.IsPhoto ? 1 : 1 + width * height / PixelsOfABand; // each would decode the whole photo
        var pixels = new Pixels(width, height);
        using SKBitmap bitmap = pixels.Open();
        Parallel.For(0, bands, band =>
        {
            using var canvas = new SKCanvas(bitmap);
            canvas.ClipRect(new SKRect(0, height * band / bands, width, height * (band + 1) / bands));
            canvas.Translate(1 - place.X, 1 - place.Y);
            canvas.Scale(scale);
            drawing.DrawOn(canvas);
        });

        var drawn = new Rect(drawing.Whole.Corner * scale, drawing.Whole.Size * scale);
        CloseEdges(MemoryMarshal.Cast<byte, uint>(pixels.Bytes), width, height, place, drawn);
        return pixels;
    }

    private static void CloseEdges(Span<uint> all, int width, int height, Rect pixels, Rect drawn)
    {
        CloseEdge(all, from: width + 1, step: width, count: height - 2, inward: 1, air: drawn.X - pixels.X);
        CloseEdge(all, from: 2 * width - 2, step: width, count: height - 2, inward: -1, air: pixels.Right - drawn.Right);
        CloseEdge(all, from: width, step: 1, count: width, inward: width, air: drawn.Y - pixels.Y);
        CloseEdge(all, from: (height - 2) * width, step: 1, count: width, inward: -width, air: pixels.Bottom - drawn.Bottom);
    }

    /// <summary>
    /// Repeats the pixels of an edge in the margin. If a floor or wall ends within these pixels, they are made opaque first: half
    /// transparent, they would show as a hairline between two tiles.
    /// </summary>
    private static void CloseEdge(Span<uint> all, int from, int step, int count, int inward, float air)
    {
        // The drawing continues in the next section, so the margin already shows the right pixels.
        if (air < -0.5f) return;

        bool isFilled = air > Tolerance && IsStraight(all, from + inward, step, count);
        for (int edge = from; count > 0; count--, edge += step)
        {
            if (isFilled) all[edge] = all[edge + inward];
            all[edge - inward] = all[edge];
        }
    }

    /// <summary>
    /// Whether an edge is opaque from corner to corner, as only tiles are. On a round button, a filled edge would be a bump.
    /// </summary>
    private static bool IsStraight(ReadOnlySpan<uint> all, int from, int step, int count)
    {
        const int corner = 2; // the other edges may not be filled yet
        for (int i = corner; i < count - corner; i++)
        {
            if (all[from + i * step] >> 24 < 255) return false;
        }
        return true;
    }
}
