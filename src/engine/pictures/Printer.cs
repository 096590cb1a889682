using System.Numerics;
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

    /// <summary>All pixels of a drawing. Where two sections meet within one, the latter has it.</summary>
    public static Rect PixelsOf(Drawing drawing, float scale)
    {
        Rect part = drawing.Bounds, whole = drawing.Whole, pixels = PixelsOf(part, scale);
        Vector2 next = PixelsOf(new Rect(part.Right, part.Bottom, 0, 0), scale).Corner;
        float right = part.Right < whole.Right - Nothing ? next.X : pixels.Right;
        float bottom = part.Bottom < whole.Bottom - Nothing ? next.Y : pixels.Bottom;
        return new Rect(pixels.Corner, new Vector2(right, bottom) - pixels.Corner);
    }

    /// <summary>Makes them, with a margin of one at every side.</summary>
    public static Pixels Print(Drawing drawing, float scale)
    {
        Rect place = PixelsOf(drawing, scale);
        int width = (int)place.Width + 2, height = (int)place.Height + 2;
        int bands = drawing.IsPhoto ? 1 : 1 + width * height / PixelsOfABand; // each would read the whole photo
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
    /// Repeats the pixels of an edge in the margin. Where a floor or wall ends within them, which leaves air, they are
    /// filled first: half clear, they would show as a hairline between two tiles.
    /// </summary>
    private static void CloseEdge(Span<uint> all, int from, int step, int count, int inward, float air)
    {
        if (air < -0.5f) return; // it goes on in the next section, and so it does in the margin

        bool isFilled = air > Nothing && IsStraight(all, from + inward, step, count);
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
