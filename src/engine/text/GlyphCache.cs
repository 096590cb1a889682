using System.Numerics;
using SkiaSharp;

namespace engine;

/// <summary>The pixels of a rendered glyph, and the position of their corner relative to the pen.</summary>
internal readonly record struct GlyphImage(Region Region, Vector2 Corner);

/// <summary>
/// Renders and caches the glyphs of one font in one size, with or without an outline. A glyph is rendered when it is first
/// drawn, in white, so that it can be tinted in any colour.
/// </summary>
internal sealed class GlyphCache(Font font, float size, float outlineWidth, GlyphAtlas atlas)
{
    /// <summary>Glyphs are placed in steps of a quarter pixel. With whole pixels, small text looks unevenly spaced.</summary>
    public const int SubpixelSteps = 4;

    // Transparent pixels around each glyph, so that a scaled one has smooth edges and shows nothing of its neighbours.
    private const int Margin = 1;

    private readonly Dictionary<int, GlyphImage?> _images = [];

    public float Size { get; } = size;

    /// <summary>
    /// Returns a glyph for a pen position that is this many <see cref="SubpixelSteps"/> to the right of a whole pixel. Null if there is
    /// nothing to draw.
    /// </summary>
    public GlyphImage? Get(ushort glyph, int subpixel)
    {
        int key = glyph * SubpixelSteps + subpixel;
        if (!_images.TryGetValue(key, out GlyphImage? image)) _images[key] = image = Render(glyph, subpixel / (float)SubpixelSteps);
        return image;
    }

    // Drawn as a path and not as text, which looks bolder on some systems than on others.
    private GlyphImage? Render(ushort glyph, float shift)
    {
        using SKPath path = font.OutlineOf(glyph, Size);
        if (path.IsEmpty) return null;

        SKRect bounds = path.Bounds;
        int left = (int)MathF.Floor(bounds.Left + shift - outlineWidth) - Margin;
        int top = (int)MathF.Floor(bounds.Top - outlineWidth) - Margin;
        int right = (int)MathF.Ceiling(bounds.Right + shift + outlineWidth) + Margin;
        int bottom = (int)MathF.Ceiling(bounds.Bottom + outlineWidth) + Margin;
        // Limited, as a damaged font may contain huge glyphs.
        int width = Math.Min(right - left, GlyphAtlas.PageSize), height = Math.Min(bottom - top, GlyphAtlas.PageSize);

        var pixels = new Pixels(width, height);
        using SKBitmap bitmap = pixels.CreateBitmap();
        using var canvas = new SKCanvas(bitmap);
        using var brush = new SKPaint
        {
            IsAntialias = true,
            Color = SKColors.White,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeWidth = 2 * outlineWidth,
        };
        if (outlineWidth > 0) brush.Style = SKPaintStyle.StrokeAndFill;
        canvas.Translate(shift - left, -top);
        canvas.DrawPath(path, brush);
        return new GlyphImage(atlas.Add(pixels), new Vector2(left, top));
    }
}
