using System.Numerics;

namespace engine;

/// <summary>
/// Shows its children only inside a shape, as for a round portrait. As a cut-out, shows them only outside of it, as for a dark
/// layer with a hole around one button. The pointer goes through the hidden parts; for it, every shape is a rectangle.
/// </summary>
public class Mask : Element
{
    /// <summary>Picture of the shape; null for a rectangle.</summary>
    public UIPicture? Shape { get; set; }

    /// <summary>Position and size of the shape; null for the whole element.</summary>
    public Rect? ShapeBounds { get; set; }
    public bool IsCutOut { get; set; }

    private Rect Area => ShapeBounds ?? new Rect(default, Size);

    protected override bool ShowsChildrenAt(Vector2 point) => Area.Contains(point) != IsCutOut;

    protected override void PaintChildren(in DrawContext context)
    {
        context.List.BeginMask(IsCutOut);
        if (Shape is null) context.Fill(Area, Color.White);
        else context.Draw(Shape, Area);
        context.List.EndMaskShape();
        base.PaintChildren(context);
        context.List.EndMask();
    }
}
