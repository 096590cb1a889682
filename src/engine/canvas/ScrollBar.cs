using System.Numerics;

namespace engine;

/// <summary>Shows where a scroll area stands, and moves it. It is not seen while there is nothing to scroll.</summary>
public class ScrollBar(ScrollArea area, Piece track, Piece thumb) : Widget
{
    private const float LeastThumb = 56;

    // As far beside it a trembling hand still means it, and not the row that lies there.
    private const float Slip = 24;

    public override bool TakesFocus => false;

    private int Along => area.IsSideways ? 0 : 1;
    private bool IsNeeded => area.IsVisible && area.ContentLength > area.ViewLength + 0.5f;
    private float ThumbLength => MathF.Max(LeastThumb, Size[Along] * area.ViewLength / area.ContentLength);
    private float Way => (Size[Along] - ThumbLength) / (area.ContentLength - area.ViewLength);

    public override bool OnTouch(in Touch touch)
    {
        if (!IsNeeded) return false;
        if (touch.Kind is TouchKind.Wheel) return area.OnTouch(touch);
        if (touch.Kind is TouchKind.Press) Grab(touch.Point[Along]);
        if (touch.Kind is TouchKind.DragStart or TouchKind.Drag) area.Offset += touch.Moved[Along] / Way;
        return touch.Kind is TouchKind.Press or TouchKind.DragStart or TouchKind.Drag;
    }

    /// <summary>The page keys mean it wherever the focus is.</summary>
    protected internal override bool OnKey(Key key)
    {
        if (key is not (Key.PageUp or Key.PageDown)) return false;
        area.Turn(key == Key.PageUp ? -1 : 1);
        return true;
    }

    protected override bool Covers(Vector2 point)
    {
        Vector2 slip = default;
        slip[1 - Along] = Slip;
        return IsNeeded && new Rect(-slip, Size + 2 * slip).Contains(point);
    }

    internal override bool IsNear(Vector2 point) => IsNeeded && base.IsNear(point);

    protected override Vector2 MeasureContent(Vector2 room) => track.Size;

    protected override void Paint(in Brush brush)
    {
        if (!IsNeeded) return;
        brush.Draw(track, new Rect(default, Size));
        Vector2 corner = default, size = Size;
        corner[Along] = area.Offset * Way;
        size[Along] = ThumbLength;
        brush.Draw(thumb, new Rect(corner, size));
    }

    /// <summary>A press beside the thumb brings its middle there.</summary>
    private void Grab(float point)
    {
        float start = area.Offset * Way;
        if (point < start || point > start + ThumbLength) area.Offset = (point - ThumbLength / 2) / Way;
    }
}
