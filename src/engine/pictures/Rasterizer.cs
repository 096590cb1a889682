using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace engine;

/// <summary>Rasterizes drawings.</summary>
internal static class Rasterizer
{
    /// <summary>Pixels around each picture, since the graphics card interpolates between neighbouring ones.</summary>
    public const int Margin = 1;

    // In pixels. Rounding errors must not add another row.
    private const float Tolerance = 0.01f;

    // Pixels per band. Larger drawings are split into bands for several cores.
    private const int PixelsPerBand = 500_000;

    /// <summary>
    /// The whole pixels under a part of a drawing, counted from its origin, so that all parts share one pixel grid.
    /// </summary>
    public static Rect PixelBoundsOf(Rect part, float scale)
    {
        float x = MathF.Floor(part.X * scale + Tolerance), y = MathF.Floor(part.Y * scale + Tolerance);
        float right = MathF.Ceiling(part.Right * scale - Tolerance), bottom = MathF.Ceiling(part.Bottom * scale - Tolerance);
        return new Rect(x, y, MathF.Max(1, right - x), MathF.Max(1, bottom - y));
    }

    /// <summary>The pixels of a drawing or section. A pixel on the border of two sections belongs to the second one.</summary>
    public static Rect PixelBoundsOf(Drawing drawing, float scale)
    {
        Rect part = drawing.Bounds, whole = drawing.FullBounds, pixels = PixelBoundsOf(part, scale);
        Vector2 next = PixelBoundsOf(new Rect(part.Right, part.Bottom, 0, 0), scale).Corner;
        float right = part.Right < whole.Right - Tolerance ? next.X : pixels.Right;
        float bottom = part.Bottom < whole.Bottom - Tolerance ? next.Y : pixels.Bottom;
        return new Rect(pixels.Corner, new Vector2(right, bottom) - pixels.Corner);
    }

    /// <summary>Rasterizes a drawing, with a <see cref="Margin"/> on each side.</summary>
    public static Pixels Rasterize(Drawing drawing, float scale)
    {
        Rect pixelBounds = PixelBoundsOf(drawing, scale);
        int width = (int)pixelBounds.Width + 2 * Margin, height = (int)pixelBounds.Height + 2 * Margin;
        int bands = drawing.IsPhoto ? 1 : 1 + width * height / PixelsPerBand; // each band would decode the photo
        var pixels = new Pixels(width, height);
        using SKBitmap bitmap = pixels.CreateBitmap();
        Parallel.For(0, bands, band =>
        {
            using var canvas = new SKCanvas(bitmap);
            canvas.ClipRect(new SKRect(0, height * band / bands, width, height * (band + 1) / bands));
            canvas.Translate(Margin - pixelBounds.X, Margin - pixelBounds.Y);
            canvas.Scale(scale);
            drawing.DrawOn(canvas);
        });

        var drawnBounds = new Rect(drawing.FullBounds.Corner * scale, drawing.FullBounds.Size * scale);
        ExtendEdges(MemoryMarshal.Cast<byte, uint>(pixels.Bytes), width, height, pixelBounds, drawnBounds);
        return pixels;
    }

    /// <summary>Extends the picture into its margin: at the left, right, upper and lower edge.</summary>
    private static void ExtendEdges(Span<uint> image, int width, int height, Rect pixelBounds, Rect drawnBounds)
    {
        ExtendEdge(image, from: width + 1, step: width, count: height - 2, inward: 1, gap: drawnBounds.X - pixelBounds.X);
        ExtendEdge(image, from: 2 * width - 2, step: width, count: height - 2, inward: -1, gap: pixelBounds.Right - drawnBounds.Right);
        ExtendEdge(image, from: width, step: 1, count: width, inward: width, gap: drawnBounds.Y - pixelBounds.Y);
        ExtendEdge(image, from: (height - 2) * width, step: 1, count: width, inward: -width, gap: pixelBounds.Bottom - drawnBounds.Bottom);
    }

    /// <summary>
    /// Repeats the pixels of an edge in the margin. If a floor or wall ends within these pixels, they are made opaque first: half
    /// transparent, they would show as a hairline between two tiles.
    /// </summary>
    /// <param name="image">All pixels, row by row.</param>
    /// <param name="from">Index of the first pixel of the edge, just inside the margin.</param>
    /// <param name="step">Distance of its next pixel.</param>
    /// <param name="count">Number of its pixels.</param>
    /// <param name="inward">Distance of the pixel beside it, away from the margin.</param>
    /// <param name="gap">Part of the edge pixels that the drawing leaves empty. Negative if the drawing continues beyond them.</param>
    private static void ExtendEdge(Span<uint> image, int from, int step, int count, int inward, float gap)
    {
        // The drawing continues in the next section, so the margin already shows the right pixels.
        if (gap < -0.5f) return;

        bool isFilled = gap > Tolerance && IsEdgeOpaque(image, from + inward, step, count);
        for (int i = 0; i < count; i++)
        {
            int edge = from + i * step;
            if (isFilled) image[edge] = image[edge + inward];
            image[edge - inward] = image[edge];
        }
    }

    /// <summary>
    /// Whether an edge is opaque from corner to corner, as only tiles are. On a round button, a filled edge would be a bump.
    /// </summary>
    private static bool IsEdgeOpaque(ReadOnlySpan<uint> image, int from, int step, int count)
    {
        const int corner = 2; // the other edges may not be filled yet
        for (int i = corner; i < count - corner; i++)
        {
            if (image[from + i * step] >> 24 < 255) return false;
        }
        return true;
    }
}
