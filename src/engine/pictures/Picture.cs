using System.Numerics;
using SkiaSharp;

namespace engine;

/// <summary>
/// A drawing that is sharp at every size. Its bounds are known at once; its pixels are made in the background for the requested
/// size.
/// </summary>
public sealed class Picture
{
    // Drawing units. Several sections fit on one texture page, even on the largest screens.
    private const float MaxSectionSize = 180;

    private readonly RasterCache _rasterCache;

    internal Picture(string name, Rect bounds, RasterCache rasterCache)
    {
        Name = name;
        Bounds = bounds;
        _rasterCache = rasterCache;
    }

    public string Name { get; }

    /// <summary>Whether its file is missing or broken, and a placeholder is shown.</summary>
    internal bool IsPlaceholder => _rasterCache.IsPlaceholder;

    /// <summary>Whether there is anything to draw yet, sharp or not.</summary>
    public bool HasPixels => _rasterCache.HasPixels;

    /// <summary>View box of the drawing: its area relative to the origin, in drawing units, with y down.</summary>
    public Rect Bounds { get; }

    /// <summary>
    /// The pixels to draw now, and the part of the drawing that they cover. Null until the first pixels have been made; sharper
    /// ones are requested if those available don't fit the size. The covered part is aligned to whole pixels, counted from the
    /// origin, so it may exceed the bounds a little.
    /// </summary>
    /// <remarks>While a tween enlarges a picture, request its final size, so that it is sharp throughout.</remarks>
    public (Region Region, Rect Covers)? PixelsAt(float pixelsPerUnit) => _rasterCache.PixelsAt(pixelsPerUnit, Bounds);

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
        int columns = (int)MathF.Ceiling(Bounds.Width / MaxSectionSize), rows = (int)MathF.Ceiling(Bounds.Height / MaxSectionSize);
        // Whole units, so that neighboring sections meet exactly, without rounding errors.
        var size = new Vector2(MathF.Ceiling(Bounds.Width / columns), MathF.Ceiling(Bounds.Height / rows));
        var sections = new Picture[columns * rows];
        for (int i = 0; i < sections.Length; i++)
        {
            Rect part = new Rect(Bounds.Corner + size * new Vector2(i % columns, i / columns), size).Intersect(Bounds);
            sections[i] = new Picture(Name, part, _rasterCache.Section(part));
        }
        return sections;
    }
}
