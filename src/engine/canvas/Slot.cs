namespace engine;

/// <summary>A slot for an item. The item can be dragged out, and dropped into another slot or onto another target.</summary>
public class Slot(Rect thingPlace) : Button
{
    private const float DraggedOpacity = 0.4f;

    // Set while the item is dragged. Stored, because the slot may be removed from its canvas before the drag ends.
    private Canvases? _carrier;

    public UIPicture? Thing { get; set; }

    /// <summary>Whether the item can be dragged out.</summary>
    public bool IsRemovable { get; set; } = true;

    /// <summary>Whether the item is drawn at the pointer while it is dragged.</summary>
    public bool HangsOnPointer { get; init; } = true;

    /// <summary>Called when something is dropped here, mostly from another slot. Returns whether it was accepted.</summary>
    public Func<ITouchable, bool>? Dropped { get; set; }

    /// <summary>Called when the drag of the slot's own item has ended, with true if a target accepted it.</summary>
    public Action<bool>? Released { get; set; }

    public override bool OnTouch(in Touch touch)
    {
        switch (touch.Kind)
        {
            case TouchKind.DragStart:
                if (Thing is null || !IsRemovable) return false;
                Lift(Thing);
                return true;
            case TouchKind.Drag:
                return true;
            case TouchKind.DragEnd:
                PutDown();
                Released?.Invoke(touch.WasDropAccepted);
                return true;
            case TouchKind.Drop:
                return touch.Dragged is { } thing && Dropped?.Invoke(thing) == true;
            case TouchKind.Cancel when _carrier is not null:
                PutDown();
                Released?.Invoke(false);
                return true;
            default:
                return base.OnTouch(touch);
        }
    }

    protected override void PaintFace(in DrawContext context)
    {
        if (Thing is not null) context.Faded(_carrier is null ? 1 : DraggedOpacity).Draw(Thing, thingPlace);
    }

    private void Lift(UIPicture thing)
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
