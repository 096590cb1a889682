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

    // A drag that ends after a longer rest doesn't fling the content.
    private const double MaxRestSeconds = 0.05;

    // A page is a little shorter than the visible part, so that an item cut off at the edge becomes fully visible.
    private const float PageFraction = 0.8f;

    private AnimatedValue _offset;
    private float _arrangedOffset; // of the last layout
    private float _dragSpeed; // units per second
    private double _lastDragTime;
    private bool _isScrollToEndPending;

    /// <summary>How far the area is scrolled down from the start.</summary>
    public float Offset { get => Math.Clamp(_offset.At(Now), 0, MaxOffset); set => ScrollTo(value, seconds: 0); }
    public float ViewLength { get; private set; }
    public float ContentLength { get; private set; }

    private float MaxOffset => MathF.Max(0, ContentLength - ViewLength);
    private double Now => Canvas?.Stage.Now ?? 0;

    /// <summary>Scrolls as little as needed to show all of an element inside.</summary>
    public void ScrollIntoView(Element element)
    {
        Rect bounds = element.BoundsIn(this);
        float start = bounds.Y - Padding.Top + _arrangedOffset, end = start + bounds.Height;
        if (start < _offset.Target) ScrollTo(start, SmoothScrollSeconds);
        else if (end > _offset.Target + ViewLength) ScrollTo(end - ViewLength, SmoothScrollSeconds);
    }

    /// <summary>Scrolls by pages; back if the number is negative.</summary>
    public void ScrollPages(int pages) => ScrollTo(_offset.Target + pages * PageFraction * ViewLength, SmoothScrollSeconds);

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
                bool isSideways = MathF.Abs(touch.Delta.Y) < MathF.Abs(touch.Delta.X);
                if (isSideways) return false;
                _dragSpeed = 0;
                _lastDragTime = Now;
                DragBy(touch.Delta.Y);
                return true;
            case TouchKind.Drag:
                DragBy(touch.Delta.Y);
                return true;
            case TouchKind.DragEnd:
                // Continues at the speed of the drag and slows down evenly, which takes it half as far as without slowing down.
                if (Now - _lastDragTime < MaxRestSeconds) ScrollTo(Offset - _dragSpeed * FlingSeconds / 2, FlingSeconds);
                return true;
            default:
                return false;
        }
    }

    protected override bool HitTest(Vector2 point) => ShowsChildrenAt(point);
    protected override bool ShowsChildrenAt(Vector2 point) => new Rect(default, Size).Contains(point);

    protected override Vector2 MeasureContent(Vector2 availableSize) =>
        Vector2.Min(availableSize, MeasureFullContent(WithUnlimitedHeight(availableSize)));

    protected override void ArrangeContent(Rect area)
    {
        ViewLength = area.Height;
        ContentLength = MathF.Max(area.Height, MeasureFullContent(WithUnlimitedHeight(area.Size)).Y);

        if (_isScrollToEndPending) _offset.AnimateTo(MaxOffset, seconds: 0, Now);
        _isScrollToEndPending = false;
        _arrangedOffset = Offset;
        ArrangeFullContent(area with { Y = area.Y - _arrangedOffset, Height = ContentLength });
        if (_offset.IsMoving(Now)) InvalidateLayout(); // arranged again in the next frame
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

    private static Vector2 WithUnlimitedHeight(Vector2 size) => size with { Y = float.PositiveInfinity };

    private void DragBy(float distance)
    {
        float seconds = (float)(Now - _lastDragTime);
        if (seconds > 0) _dragSpeed = float.Lerp(_dragSpeed, distance / seconds, 0.5f); // smooths an unsteady hand
        _lastDragTime = Now;
        ScrollTo(Offset - distance, seconds: 0);
    }

    private void ScrollTo(float offset, float seconds)
    {
        _offset.AnimateTo(Math.Clamp(offset, 0, MaxOffset), seconds, Now);
        InvalidateLayout();
    }
}
