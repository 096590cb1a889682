using System.Numerics;

namespace engine;

/// <summary>
/// Shows its children only inside of a shape, as for a round portrait; or, as a cut-out, only around it, as for a shade
/// that leaves one button free. What it hides lets the pointer through.
/// </summary>
public class Mask : Element
{
    /// <summary>Without a picture it is the whole rectangle.</summary>
    public Piece? Shape { get; set; }

    /// <summary>Where the shape lies; null: all over the element.</summary>
    public Rect? ShapePlace { get; set; }
    public bool IsCutOut { get; set; }

    private Rect Area => ShapePlace ?? new Rect(default, Size);

    protected override bool Opens(Vector2 point) => Area.Contains(point) != IsCutOut;

    protected override void PaintChildren(in Brush brush)
    {
        brush.List.BeginMask(IsCutOut);
        if (Shape is null) brush.Fill(Area, Color.White);
        else brush.Draw(Shape, Area);
        brush.List.MaskIsReady();
        base.PaintChildren(brush);
        brush.List.EndMask();
    }
}
