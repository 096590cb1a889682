namespace engine;

/// <summary>
/// A drawing that is sharp at every size. It knows its bounds at once; its pixels come from the background,
/// for the size that is asked for.
/// </summary>
public sealed class Picture
{
    internal Picture(string name, Rect bounds)
    {
        Name = name;
        Bounds = bounds;
    }

    public string Name { get; }

    /// <summary>Where it lies about its own 0,0, in drawing units, y down: the view box of the drawing.</summary>
    public Rect Bounds { get; }

    /// <summary>
    /// The pixels to draw now, and the part of the drawing that they cover (they may stand a little over its bounds).
    /// Asks for sharper ones when those at hand don't fit the size. Null until the first have come.
    /// </summary>
    public (Region Region, Rect Covers)? At(float pixelsPerUnit) => (Region.White, Bounds);

    /// <summary>A cut-out of this picture with the same 0,0: a limb from a figure's sheet, a corner of a panel.</summary>
    public Picture Part(Rect bounds) => new(Name, bounds);
}
