using System.Numerics;
using SkiaSharp;

namespace engine;

/// <summary>
/// A drawing that is sharp at every size. Its bounds are known at once; its pixels are made in the background for the requested
/// size.
/// </summary>
public sealed class Picture
{
    // Largest width and height of a section, in drawing units. Several fit on one texture page, even on the largest screens.
    private const float MaxSectionSize = 180;

    private readonly RasterCache _rasterCache;

    internal Picture(string name, Rect bounds, RasterCache rasterCache)
    {
        Name = name;
        Bounds = bounds;
        _rasterCache = rasterCache;
    }

    public string Name { get; }

    /// <summary>Whether the file could not be opened, so a placeholder is shown.</summary>
    internal bool IsPlaceholder => _rasterCache.IsPlaceholder;

    /// <summary>Whether there is anything to draw yet, sharp or not.</summary>
    public bool HasPixels => _rasterCache.HasPixels;

    /// <summary>View box of the drawing: its area relative to the origin, in drawing units, with y down.</summary>
    public Rect Bounds { get; }

    /// <summary>
    /// The pixels to draw now, or null until the first ones have been made. If those available don't fit the size, others are
    /// requested.
    /// </summary>
    /// <remarks>While a tween enlarges a picture, request its final size, so that it is sharp throughout.</remarks>
    public PicturePixels? PixelsAt(float pixelsPerUnit) => _rasterCache.PixelsAt(pixelsPerUnit, Bounds);

    /// <summary>Keeps the newest pixels in memory, for a picture that takes long to draw but must appear at once.</summary>
    public void Pin() => _rasterCache.Pin();

    /// <summary>A part of this picture with the same origin, such as a limb from a figure's sheet.</summary>
    public Picture Crop(Rect bounds) => new(Name, bounds, _rasterCache);

    /// <summary>
    /// Sections of a large picture, each rasterized on its own, or empty for others. A whole street at once would delay the
    /// frame, and fit on no page.
    /// </summary>
    internal Picture[] Sections => IsLarge ? field ??= CreateSections() : [];

    internal void DrawOn(SKCanvas canvas) => _rasterCache.DrawOn(canvas);
    internal Task Prepare(float pixelsPerUnit) => _rasterCache.Prepare(pixelsPerUnit);
    internal void Free() => _rasterCache.Free();

    private bool IsLarge => Bounds.Width > MaxSectionSize || Bounds.Height > MaxSectionSize;

    private Picture[] CreateSections()
    {
        int columns = (int)MathF.Ceiling(Bounds.Width / MaxSectionSize);
        int rows = (int)MathF.Ceiling(Bounds.Height / MaxSectionSize);
        // Whole units, so that neighbouring sections meet exactly, without rounding errors.
        var size = new Vector2(MathF.Ceiling(Bounds.Width / columns), MathF.Ceiling(Bounds.Height / rows));
        var sections = new Picture[columns * rows];
        for (int i = 0; i < sections.Length; i++)
        {
            int column = i % columns, row = i / columns;
            Rect part = new Rect(Bounds.Corner + size * new Vector2(column, row), size).Intersect(Bounds);
            sections[i] = new Picture(Name, part, _rasterCache.Section(part));
        }
        return sections;
    }
}

/// <summary>
/// Pixels of a picture: their place on a texture page, and their bounds in the drawing. The bounds are aligned to whole pixels,
/// counted from the origin, so they may exceed those of the picture a little.
/// </summary>
public readonly record struct PicturePixels(Region Region, Rect Bounds);
