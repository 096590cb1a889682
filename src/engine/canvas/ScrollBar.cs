using System.Numerics;

namespace engine;

/// <summary>Scroll bar for a <see cref="ScrollArea"/>. Hidden while there is nothing to scroll.</summary>
public class ScrollBar(ScrollArea area, UIPicture track, UIPicture thumb) : Widget
{
    private const float MinThumbLength = 56;

    // Extends the hit area to the sides, so that the player doesn't hit a row beside the bar by mistake.
    private const float SideHitMargin = 24;

    public override bool TakesFocus => false;

    // Half a unit isn't worth a scroll bar.
    private bool IsNeeded => area.IsVisible && area.ContentLength > area.ViewLength + 0.5f;
    private float ThumbLength => MathF.Max(MinThumbLength, Size.Y * area.ViewLength / area.ContentLength);
    private float ThumbTravelPerUnit => (Size.Y - ThumbLength) / (area.ContentLength - area.ViewLength);

    public override bool OnTouch(in Touch touch)
    {
        if (!IsNeeded) return false;
        if (touch.Kind is TouchKind.Wheel) return area.OnTouch(touch);
        if (touch.Kind is TouchKind.Press) MoveThumbTo(touch.Point.Y);
        if (touch.Kind is TouchKind.DragStart or TouchKind.Drag) area.Offset += touch.Delta.Y / ThumbTravelPerUnit;
        return touch.Kind is TouchKind.Press or TouchKind.Click or TouchKind.DragStart or TouchKind.Drag;
    }

    /// <summary>Scrolls by a page. These keys work wherever the focus is.</summary>
    protected internal override bool OnKey(Key key)
    {
        if (key is not (Key.PageUp or Key.PageDown)) return false;
        area.ScrollPages(key == Key.PageUp ? -1 : 1);
        return true;
    }

    protected override bool HitTest(Vector2 point)
    {
        var margin = new Vector2(SideHitMargin, 0);
        return IsNeeded && new Rect(-margin, Size + 2 * margin).Contains(point);
    }

    internal override bool IsNear(Vector2 point) => IsNeeded && base.IsNear(point);

    protected override Vector2 MeasureContent(Vector2 availableSize) => track.Size;

    protected override void Paint(in DrawContext context)
    {
        if (!IsNeeded) return;
        context.Draw(track, new Rect(default, Size));
        context.Draw(thumb, new Rect(0, area.Offset * ThumbTravelPerUnit, Size.X, ThumbLength));
    }

    /// <summary>Centres the thumb on a press beside it.</summary>
    private void MoveThumbTo(float point)
    {
        float start = area.Offset * ThumbTravelPerUnit;
        if (point < start || point > start + ThumbLength) area.Offset = (point - ThumbLength / 2) / ThumbTravelPerUnit;
    }
}
