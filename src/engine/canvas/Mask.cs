using System.Numerics;

namespace engine;

/// <summary>
/// Shows its children only inside a shape, as for a round portrait. As a cut-out, shows them only outside of it, as for a shade
/// that leaves one button free. The pointer goes through the hidden parts.
/// </summary>
public class Mask : Element
{
    /// <summary>Picture of the shape; null for a rectangle.</summary>
    public Piece? Shape { get; set; }

    /// <summary>Position of the shape; null for the whole element.</summary>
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
