using System.Numerics;

namespace engine;

/// <summary>
/// Shows a part of content that is too long for it. It scrolls by the mouse wheel, by dragging, and when the keyboard focus moves
/// to a hidden widget. A <see cref="ScrollBar"/> can be added.
/// </summary>
public class ScrollArea : Element
{
    private const float UnitsPerNotch = 160;
    private const float GlideSeconds = 0.15f;
    private const float FlingSeconds = 0.6f;

    private AnimatedValue _offset;
    private float _laidOutAt;
    private float _speed;
    private double _draggedAt;
    private bool _showsEnd;

    /// <summary>Whether the area scrolls horizontally instead of vertically.</summary>
    public bool IsSideways { get; init; }

    /// <summary>How far the area is scrolled from the start.</summary>
    public float Offset { get => Math.Clamp(_offset.At(Now), 0, Overflow); set => MoveTo(value, seconds: 0); }
    public float ViewLength { get; private set; }
    public float ContentLength { get; private set; }

    private float Overflow => MathF.Max(0, ContentLength - ViewLength);
    private int Along => IsSideways ? 0 : 1;
    private double Now => Canvas?.Stage.Now ?? 0;

    /// <summary>Scrolls as little as needed to show all of an element inside.</summary>
    public void Reveal(Element element)
    {
        Rect seen = element.SeenFrom(this);
        float start = seen.Corner[Along] - Padding.Corner[Along] + _laidOutAt, end = start + seen.Size[Along];
        if (start < _offset.Goal) MoveTo(start, GlideSeconds);
        else if (end > _offset.Goal + ViewLength) MoveTo(end - ViewLength, GlideSeconds);
    }

    /// <summary>
    /// Scrolls by pages; back if the number is negative. A page is a little shorter than the visible part, so that an item cut
    /// off at the edge becomes fully visible.
    /// </summary>
    public void ScrollPages(int pages) => MoveTo(_offset.Goal + pages * 0.8f * ViewLength, GlideSeconds);

    /// <summary>Scrolls to the end of the content, even if it has yet to be laid out.</summary>
    public void ShowEnd()
    {
        _showsEnd = true;
        InvalidateLayout();
    }

    public override bool OnTouch(in Touch touch)
    {
        if (Overflow == 0) return false;
        switch (touch.Kind)
        {
            case TouchKind.Wheel:
                MoveTo(_offset.Goal - touch.Notches * UnitsPerNotch, GlideSeconds);
                return true;
            case TouchKind.DragStart:
                if (MathF.Abs(touch.Moved[Along]) < MathF.Abs(touch.Moved[1 - Along])) return false;
                (_speed, _draggedAt) = (0, Now);
                Drag(touch.Moved[Along]);
                return true;
            case TouchKind.Drag:
                Drag(touch.Moved[Along]);
                return true;
            case TouchKind.DragEnd:
                // Continues at the speed of the drag and slows down. If the pointer rested before its release, the area stops.
                if (Now - _draggedAt < 0.05) MoveTo(Offset - _speed * FlingSeconds / 2, FlingSeconds);
                return true;
            default:
                return false;
        }
    }

    protected override bool HitTest(Vector2 point) => Opens(point);
    protected override bool Opens(Vector2 point) => new Rect(default, Size).Contains(point);

    protected override Vector2 MeasureContent(Vector2 room) => Vector2.Min(room, MeasureAll(Endless(room)));

    protected override void ArrangeContent(Rect room)
    {
        Vector2 content = Vector2.Max(room.Size, MeasureAll(Endless(room.Size)));
        content[1 - Along] = room.Size[1 - Along];
        ViewLength = room.Size[Along];
        ContentLength = content[Along];

        if (_showsEnd) _offset.Run(Overflow, seconds: 0, Now);
        _showsEnd = false;
        Vector2 corner = room.Corner;
        corner[Along] -= _laidOutAt = Offset;
        ArrangeAll(new Rect(corner, content));
        if (_offset.IsMoving(Now)) InvalidateLayout();
    }

    protected override void PaintChildren(in DrawContext context)
    {
        context.List.PushClip(context.Bounds(new Rect(default, Size)));
        base.PaintChildren(context);
        context.List.PopClip();
    }

    /// <summary>Returns the size of the whole content, including the hidden part.</summary>
    private protected virtual Vector2 MeasureAll(Vector2 room) => base.MeasureContent(room);
    private protected virtual void ArrangeAll(Rect room) => base.ArrangeContent(room);

    private Vector2 Endless(Vector2 room)
    {
        room[Along] = float.PositiveInfinity;
        return room;
    }

    private void Drag(float moved)
    {
        float seconds = (float)(Now - _draggedAt);
        _speed = seconds > 0 ? float.Lerp(_speed, moved / seconds, 0.5f) : _speed;
        _draggedAt = Now;
        MoveTo(Offset - moved, seconds: 0);
    }

    private void MoveTo(float offset, float seconds)
    {
        _offset.Run(Math.Clamp(offset, 0, Overflow), seconds, Now);
        InvalidateLayout();
    }
}
