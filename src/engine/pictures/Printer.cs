using System.Runtime.InteropServices;
using SkiaSharp;

namespace engine;

/// <summary>Turns the lines of a drawing into pixels.</summary>
internal static class Printer
{
    // A hundredth of a pixel is the fault of reckoning with fractions, not worth another row.
    private const float Nothing = 0.01f;

    // A whole street is work for more than one core.
    private const int PixelsOfABand = 500_000;

    /// <summary>The whole pixels under a part of a drawing, counted from its 0,0: so all parts fall on the same ones.</summary>
    public static Rect PixelsOf(Rect part, float scale)
    {
        float x = MathF.Floor(part.X * scale + Nothing), y = MathF.Floor(part.Y * scale + Nothing);
        float right = MathF.Ceiling(part.Right * scale - Nothing), bottom = MathF.Ceiling(part.Bottom * scale - Nothing);
        return new Rect(x, y, MathF.Max(1, right - x), MathF.Max(1, bottom - y));
    }

    /// <summary>All pixels of a drawing, with a margin of one at every side.</summary>
    public static byte[] Print(Drawing drawing, float scale)
    {
        Rect pixels = PixelsOf(drawing.Bounds, scale);
        int width = (int)pixels.Width + 2, height = (int)pixels.Height + 2, bands = 1 + width * height / PixelsOfABand;
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        bitmap.Erase(SKColor.Empty);
        Parallel.For(0, bands, band =>
        {
            using var canvas = new SKCanvas(bitmap);
            canvas.ClipRect(new SKRect(0, height * band / bands, width, height * (band + 1) / bands));
            canvas.Translate(1 - pixels.X, 1 - pixels.Y);
            canvas.Scale(scale);
            drawing.DrawOn(canvas);
        });

        byte[] bytes = bitmap.GetPixelSpan().ToArray();
        var covers = new Rect(drawing.Bounds.Corner * scale, drawing.Bounds.Size * scale);
        CloseEdges(MemoryMarshal.Cast<byte, uint>(bytes.AsSpan()), width, height, pixels, covers);
        return bytes;
    }

    private static void CloseEdges(Span<uint> all, int width, int height, Rect pixels, Rect drawn)
    {
        CloseEdge(all, from: width + 1, step: width, count: height - 2, inward: 1, isCut: drawn.X > pixels.X + Nothing);
        CloseEdge(all, from: 2 * width - 2, step: width, count: height - 2, inward: -1, isCut: drawn.Right < pixels.Right - Nothing);
        CloseEdge(all, from: width, step: 1, count: width, inward: width, isCut: drawn.Y > pixels.Y + Nothing);
        CloseEdge(all, from: (height - 2) * width, step: 1, count: width, inward: -width, isCut: drawn.Bottom < pixels.Bottom - Nothing);
    }

    /// <summary>
    /// Repeats the pixels of an edge in the margin. Where a floor or wall ends within them, they are filled first: half
    /// clear, they would show as a hairline between two tiles.
    /// </summary>
    private static void CloseEdge(Span<uint> all, int from, int step, int count, int inward, bool isCut)
    {
        bool isFilled = isCut && IsStraight(all, from + inward, step, count);
        for (int edge = from; count > 0; count--, edge += step)
        {
            if (isFilled) all[edge] = all[edge + inward];
            all[edge - inward] = all[edge];
        }
    }

    /// <summary>Opaque from corner to corner, as only tiles are: on a round button a filled edge would be a bump.</summary>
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
