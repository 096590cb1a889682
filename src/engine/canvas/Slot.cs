namespace engine;

/// <summary>A place for a thing that can be dragged out of it, and dropped into another slot or onto somebody.</summary>
public class Slot(Rect thingPlace) : Button
{
    private const float DraggedOpacity = 0.4f;

    // Where its thing hangs on the pointer; the slot itself may leave the screen meanwhile.
    private Canvases? _carrier;

    public Piece? Thing { get; set; }

    /// <summary>Whether its thing may be taken out.</summary>
    public bool IsLoose { get; set; } = true;

    /// <summary>Whether one sees its thing hang on the pointer meanwhile.</summary>
    public bool HangsOnPointer { get; init; } = true;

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
            case TouchKind.Cancel when _carrier is not null:
                PutDown();
                Released?.Invoke(false);
                return true;
            default:
                return base.OnTouch(touch);
        }
    }

    protected override void PaintFace(in Brush brush)
    {
        if (Thing is not null) brush.Faded(_carrier is null ? 1 : DraggedOpacity).Draw(Thing, thingPlace);
    }

    private void Lift(Piece thing)
    {
        _carrier = Stage!.Canvases;
        if (HangsOnPointer) _carrier.Carry(thing, thingPlace.Size);
    }

    private void PutDown()
    {
        _carrier?.Carry(null);
        _carrier = null;
    }
}
