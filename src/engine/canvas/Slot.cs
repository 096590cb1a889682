namespace engine;

/// <summary>A place for a thing that can be dragged out of it, and dropped into another slot or onto somebody.</summary>
public class Slot(Rect thingPlace) : Button
{
    private const float DraggedOpacity = 0.4f;

    private bool _isDragged;

    public Piece? Thing { get; set; }

    /// <summary>Whether its thing may be taken out.</summary>
    public bool IsLoose { get; set; } = true;

    /// <summary>Something is let go above it, mostly another slot. Answers whether it was taken.</summary>
    public Func<ITouchable, bool>? Dropped { get; set; }

    /// <summary>Its own thing was let go, and taken or not.</summary>
    public Action<bool>? Released { get; set; }

    public override bool OnTouch(in Touch touch)
    {
        switch (touch.Kind)
        {
            case TouchKind.DragStart:
                if (Thing is null || !IsLoose) return false;
                Lift(Thing);
                return true;
            case TouchKind.Drag:
                return true;
            case TouchKind.DragEnd:
                PutDown();
                Released?.Invoke(touch.WasTaken);
                return true;
            case TouchKind.Drop:
                return touch.Carried is { } thing && Dropped?.Invoke(thing) == true;
            case TouchKind.Cancel when _isDragged:
                PutDown();
                Released?.Invoke(false);
                return true;
            default:
                return base.OnTouch(touch);
        }
    }

    protected override void PaintFace(in Brush brush)
    {
        if (Thing is not null) brush.Faded(_isDragged ? DraggedOpacity : 1).Draw(Thing, thingPlace);
    }

    private void Lift(Piece thing)
    {
        _isDragged = true;
        Stage!.Canvases.Carry(thing, thingPlace.Size);
    }

    private void PutDown()
    {
        _isDragged = false;
        Stage?.Canvases.Carry(null);
    }
}
