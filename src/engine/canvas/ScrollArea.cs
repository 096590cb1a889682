using System.Numerics;

namespace engine;

/// <summary>
/// Shows a part of content that is too long for it. It scrolls by the mouse wheel, by dragging, and when the keyboard focus moves
/// to a hidden widget. A <see cref="ScrollBar"/> can be added.
/// </summary>
public class ScrollArea : Element
{
    private const float UnitsPerNotch = 160;
    private const float SmoothScrollSeconds = 0.15f;
    private const float FlingSeconds = 0.6f;

    private AnimatedValue _offset;
    private float _arrangedOffset;
    private float _speed;
    private double _lastDragTime;
    private bool _isScrollToEndPending;

    /// <summary>Whether the area scrolls horizontally instead of vertically.</summary>
    public bool IsHorizontal { get; init; }

    /// <summary>How far the area is scrolled from the start.</summary>
    public float Offset { get => Math.Clamp(_offset.At(Now), 0, MaxOffset); set => ScrollTo(value, seconds: 0); }
    public float ViewLength { get; private set; }
    public float ContentLength { get; private set; }

    private float MaxOffset => MathF.Max(0, ContentLength - ViewLength);
    private int Axis => IsHorizontal ? 0 : 1;
    private double Now => Canvas?.Stage.Now ?? 0;

    /// <summary>Scrolls as little as needed to show all of an element inside.</summary>
    public void ScrollIntoView(Element element)
    {
        Rect bounds = element.BoundsIn(this);
        float start = bounds.Corner[Axis] - Padding.TopLeft[Axis] + _arrangedOffset, end = start + bounds.Size[Axis];
        if (start < _offset.Target) ScrollTo(start, SmoothScrollSeconds);
        else if (end > _offset.Target + ViewLength) ScrollTo(end - ViewLength, SmoothScrollSeconds);
    }

    /// <summary>
    /// Scrolls by pages; back if the number is negative. A page is a little shorter than the visible part, so that an item cut
    /// off at the edge becomes fully visible.
    /// </summary>
    public void ScrollPages(int pages) => ScrollTo(_offset.Target + pages * 0.8f * ViewLength, SmoothScrollSeconds);

    /// <summary>Scrolls to the end of the content, even if it has yet to be laid out.</summary>
    public void ScrollToEnd()
    {
        _isScrollToEndPending = true;
        InvalidateLayout();
    }

    public override bool OnTouch(in Touch touch)
    {
        if (MaxOffset == 0) return false;
        switch (touch.Kind)
        {
            case TouchKind.Wheel:
                ScrollTo(_offset.Target - touch.Notches * UnitsPerNotch, SmoothScrollSeconds);
                return true;
            case TouchKind.DragStart:
                if (MathF.Abs(touch.Delta[Axis]) < MathF.Abs(touch.Delta[1 - Axis])) return false;
                (_speed, _lastDragTime) = (0, Now);
                DragBy(touch.Delta[Axis]);
                return true;
            case TouchKind.Drag:
                DragBy(touch.Delta[Axis]);
                return true;
            case TouchKind.DragEnd:
                // Continues at the speed of the drag and slows down. If the pointer rested before its release, the area stops.
                if (Now - _lastDragTime < 0.05) ScrollTo(Offset - _speed * FlingSeconds / 2, FlingSeconds);
                return true;
            default:
                return false;
        }
    }

    protected override bool HitTest(Vector2 point) => ShowsChildrenAt(point);
    protected override bool ShowsChildrenAt(Vector2 point) => new Rect(default, Size).Contains(point);

    protected override Vector2 MeasureContent(Vector2 availableSize) =>
        Vector2.Min(availableSize, MeasureFullContent(WithUnlimitedLength(availableSize)));

    protected override void ArrangeContent(Rect area)
    {
        Vector2 contentSize = Vector2.Max(area.Size, MeasureFullContent(WithUnlimitedLength(area.Size)));
        contentSize[1 - Axis] = area.Size[1 - Axis];
        ViewLength = area.Size[Axis];
        ContentLength = contentSize[Axis];

        if (_isScrollToEndPending) _offset.AnimateTo(MaxOffset, seconds: 0, Now);
        _isScrollToEndPending = false;
        Vector2 corner = area.Corner;
        corner[Axis] -= _arrangedOffset = Offset;
        ArrangeFullContent(new Rect(corner, contentSize));
        if (_offset.IsMoving(Now)) InvalidateLayout();
    }

    protected override void PaintChildren(in DrawContext context)
    {
        context.List.PushClip(context.WindowBounds(new Rect(default, Size)));
        base.PaintChildren(context);
        context.List.PopClip();
    }

    /// <summary>Returns the size of the whole content, including the hidden part.</summary>
    private protected virtual Vector2 MeasureFullContent(Vector2 availableSize) => base.MeasureContent(availableSize);
    private protected virtual void ArrangeFullContent(Rect area) => base.ArrangeContent(area);

    private Vector2 WithUnlimitedLength(Vector2 size)
    {
        size[Axis] = float.PositiveInfinity;
        return size;
    }

    private void DragBy(float distance)
    {
        float seconds = (float)(Now - _lastDragTime);
        _speed = seconds > 0 ? float.Lerp(_speed, distance / seconds, 0.5f) : _speed;
        _lastDragTime = Now;
        ScrollTo(Offset - distance, seconds: 0);
    }

    private void ScrollTo(float offset, float seconds)
    {
        _offset.AnimateTo(Math.Clamp(offset, 0, MaxOffset), seconds, Now);
        InvalidateLayout();
    }
}
