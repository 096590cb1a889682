using System.Numerics;
using SkiaSharp;

namespace engine;

/// <summary>
/// A drawing that is sharp at every size. It knows its bounds at once; its pixels come from the background,
/// for the size that is asked for.
/// </summary>
public sealed class Picture
{
    // In drawing units. Even on the largest screens several find room on one page.
    private const float LongestSection = 180;

    private readonly Prints _prints;

    internal Picture(string name, Rect bounds, Prints prints)
    {
        Name = name;
        Bounds = bounds;
        _prints = prints;
    }

    public string Name { get; }

    /// <summary>Its file is missing or broken, and a small frangipani stands in its place.</summary>
    internal bool IsStandIn => _prints.IsStandIn;

    /// <summary>There is something to draw, sharp or not.</summary>
    public bool HasPixels => _prints.HasPixels;

    /// <summary>Where it lies about its own 0,0, in drawing units, y down: the view box of the drawing.</summary>
    public Rect Bounds { get; }

    /// <summary>
    /// The pixels to draw now, and the part of the drawing that they cover: always whole pixels, counted from 0,0,
    /// so they may stand a little over the bounds. Where 0,0 is on a whole pixel of the window, so are all the others.
    /// Asks for sharper ones when those at hand don't fit the size. Null until the first have come.
    /// </summary>
    /// <remarks>While a tween lets something grow, ask for its size at rest: then it is sharp all the way.</remarks>
    public (Region Region, Rect Covers)? At(float pixelsPerUnit) => _prints.At(pixelsPerUnit, Bounds);

    /// <summary>From now on its pixels stay, once they have come: it takes long to draw, and is to be there at once.</summary>
    public void Keep() => _prints.Keep();

    /// <summary>A cut-out of this picture with the same 0,0: a limb from a figure's sheet, a corner of a panel.</summary>
    public Picture Part(Rect bounds) => new(Name, bounds, _prints);

    /// <summary>
    /// A wide picture in pieces that come one by one: all of a street would hold up the frame, and fit on no page. Others
    /// have none.
    /// </summary>
    internal Picture[] Sections => IsWide ? field ??= Divide() : [];

    internal void DrawOn(SKCanvas canvas) => _prints.DrawOn(canvas);
    internal Task Prepare(float pixelsPerUnit) => _prints.Prepare(pixelsPerUnit);
    internal void Free() => _prints.Free();

    private bool IsWide => Bounds.Width > LongestSection || Bounds.Height > LongestSection;

    private Picture[] Divide()
    {
        int columns = (int)MathF.Ceiling(Bounds.Width / LongestSection), rows = (int)MathF.Ceiling(Bounds.Height / LongestSection);
        // Whole units: where one section ends, the next one begins to the last digit.
        var size = new Vector2(MathF.Ceiling(Bounds.Width / columns), MathF.Ceiling(Bounds.Height / rows));
        var sections = new Picture[columns * rows];
        for (int i = 0; i < sections.Length; i++)
        {
            Rect part = new Rect(Bounds.Corner + size * new Vector2(i % columns, i / columns), size).Shared(Bounds);
            sections[i] = new Picture(Name, part, _prints.Section(part));
        }
        return sections;
    }
}
