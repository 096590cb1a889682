using System.Numerics;
using SkiaSharp;

namespace engine;

/// <summary>A painted letter: its pixels, and where their corner lies as seen from the pen.</summary>
internal readonly record struct Stamp(Region Region, Vector2 Corner);

/// <summary>
/// The letters of one font, painted for one size in pixels; with an outline they are that much fatter. Each is painted
/// when it is first drawn, in white, so that every colour can share it.
/// </summary>
internal sealed class LetterSheet(Font font, float size, float outline, LetterPages pages)
{
    /// <summary>A letter stands on a quarter of a pixel: on whole ones, small text looks unevenly spaced.</summary>
    public const int Steps = 4;

    // See-through pixels around each letter, so that a stretched one has smooth edges and none of its neighbour's.
    private const int Gap = 1;

    private readonly Dictionary<int, Stamp?> _stamps = [];

    public float Size { get; } = size;

    /// <summary>
    /// The letter as it looks when its pen stands some quarters right of a whole pixel. Null when there is nothing to see.
    /// </summary>
    public Stamp? Get(ushort glyph, int quarters)
    {
        int key = glyph * Steps + quarters;
        if (!_stamps.TryGetValue(key, out Stamp? stamp)) _stamps[key] = stamp = Paint(glyph, quarters / (float)Steps);
        return stamp;
    }

    // Painted as a shape, not as text: each system has its own idea of how fat text should be.
    private Stamp? Paint(ushort glyph, float shift)
    {
        using SKPath path = font.OutlineOf(glyph, Size);
        if (path.IsEmpty) return null;

        SKRect bounds = path.Bounds;
        int left = (int)MathF.Floor(bounds.Left + shift - outline) - Gap, top = (int)MathF.Floor(bounds.Top - outline) - Gap;
        int right = (int)MathF.Ceiling(bounds.Right + shift + outline) + Gap, bottom = (int)MathF.Ceiling(bounds.Bottom + outline) + Gap;
        // A damaged font may hold letters as large as a house.
        int width = Math.Min(right - left, LetterPages.Side), height = Math.Min(bottom - top, LetterPages.Side);

        var pixels = new Pixels(width, height);
        using SKBitmap bitmap = pixels.Open();
        using var canvas = new SKCanvas(bitmap);
        using var brush = new SKPaint
        {
            IsAntialias = true,
            Color = SKColors.White,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeWidth = 2 * outline,
        };
        if (outline > 0) brush.Style = SKPaintStyle.StrokeAndFill;
        canvas.Translate(shift - left, -top);
        canvas.DrawPath(path, brush);
        return new Stamp(pages.Add(pixels), new Vector2(left, top));
    }
}
