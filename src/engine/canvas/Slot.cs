namespace engine;

/// <summary>A slot for an item. The item can be dragged out, and dropped into another slot or onto another target.</summary>
public class Slot(Rect pictureBounds) : Button
{
    private const float DraggedOpacity = 0.4f;

    // Set while the item is dragged. Stored, because the slot may be removed from its canvas before the drag ends.
    private Canvases? _dragCanvases;

    public UIPicture? ItemPicture { get; set; }

    /// <summary>Whether the item can be dragged out.</summary>
    public bool IsRemovable { get; set; } = true;

    /// <summary>Whether the item is drawn at the pointer while it is dragged.</summary>
    public bool ShowsDraggedPicture { get; init; } = true;

    /// <summary>Called when something is dropped here, mostly from another slot. Returns whether it was accepted.</summary>
    public Func<ITouchable, bool>? Dropped { get; set; }

    /// <summary>Called when the drag of the slot's own item has ended, with true if a target accepted it.</summary>
    public Action<bool>? Released { get; set; }

    public override bool OnTouch(in Touch touch)
    {
        switch (touch.Kind)
        {
            case TouchKind.DragStart:
                if (ItemPicture is null || !IsRemovable) return false;
                BeginDrag(ItemPicture);
                return true;
            case TouchKind.Drag:
                return true;
            case TouchKind.DragEnd:
                EndDrag();
                Released?.Invoke(touch.WasDropAccepted);
                return true;
            case TouchKind.Drop:
                return touch.Dragged is { } droppedItem && Dropped?.Invoke(droppedItem) == true;
            case TouchKind.Cancel when _dragCanvases is not null:
                EndDrag();
                Released?.Invoke(false);
                return true;
            default:
                return base.OnTouch(touch);
        }
    }

    protected override void PaintBehindChildren(in DrawContext context)
    {
        if (ItemPicture is not null) context.Faded(_dragCanvases is null ? 1 : DraggedOpacity).Draw(ItemPicture, pictureBounds);
    }

    private void BeginDrag(UIPicture picture)
    {
        _dragCanvases = Stage!.Canvases;
        if (ShowsDraggedPicture) _dragCanvases.SetDraggedPicture(picture, pictureBounds.Size);
    }

    private void EndDrag()
    {
        _dragCanvases?.SetDraggedPicture(null);
        _dragCanvases = null;
    }
}
