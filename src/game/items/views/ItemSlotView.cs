using audio;
using core;
using userInterface;

namespace item;

/// <summary>
/// Shows a slot and follows its changes. Its stack can be dragged onto another of these: the same things join, others
/// trade places. Until it is let go somewhere, the stack stays where it is, so nothing is lost when the panel closes.
/// </summary>
public sealed class ItemSlotView : ItemSlot, ISlotHolder
{
    // It points at a thing that she can use here: the picture grows and shrinks.
    private const float ZoomAmount = 0.4f;
    private const float ZoomSeconds = 0.5f;

    public ItemSlotView(Kit kit) : base(kit)
    {
        Dropped = TakeFrom;
        Released = _ => OnEndDragEvent.Tell(this, Stage.Current.Log);
    }

    public event Action<ItemSlotView>? OnHold;
    public event Action<ItemSlotView>? OnBeginDragEvent;

    /// <summary>Also when the thing went home because its panel has closed.</summary>
    public event Action<ItemSlotView>? OnEndDragEvent;

    public InventorySlot? Slot { get; private set; }
    public IItem? Item => Slot is { Count: > 0 } slot ? slot.Items[0] : null;

    public bool IsZoomOn { get; set; }

    /// <summary>What a tap does with the tool that lies here. It beats as long as there is something for it to do.</summary>
    public Action<ToolItem>? Use { get; set; }

    public void Set(InventorySlot slot)
    {
        Unset();
        Slot = slot;
        slot.Changed += Refresh;
        Refresh(slot);
    }

    public void Unset()
    {
        Slot?.Changed -= Refresh;
        Slot = null;
        Use = null;
        IsZoomOn = false;
        Show(null);
    }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Hold) return Hold();
        if (!base.OnTouch(touch)) return false;

        if (touch.Kind == TouchKind.DragStart) BeginDrag();
        return true;
    }

    protected override void OnClick()
    {
        if (Item is ToolItem tool && Use is { } use) use(tool);
        else if (Item is not null) base.OnClick();
    }

    protected override void PaintFace(in Brush brush) =>
        base.PaintFace(IsZoomOn || Use is not null ? brush.Scaled(1 + ZoomAmount * ZoomAt(brush.Now), Size / 2) : brush);

    private static float ZoomAt(double now)
    {
        float beat = (float)(now / ZoomSeconds % 2);
        return beat < 1 ? Ease.Out(beat) : 1 - Ease.Out(beat - 1);
    }

    private void Refresh(InventorySlot slot)
    {
        IsLocked = slot.Locked;
        Show(slot.Count > 0 ? slot.Icon : null, slot.Count > 1 ? slot.Count : 0, slot.Count > 0 ? (int)slot.Quality : 0);
    }

    private bool Hold()
    {
        if (Item is null || OnHold is null) return false;

        OnHold.Tell(this, Stage.Current.Log);
        return true;
    }

    private void BeginDrag()
    {
        GLOBAL.SoundLibrary.pickUpBag.PlaySound();
        OnBeginDragEvent.Tell(this, Stage.Current.Log);
    }

    private bool TakeFrom(ITouchable carried)
    {
        if (Slot is null || carried is not ISlotHolder { Slot: { Count: > 0 } source }) return false;

        if (Slot.Count == 0 || Slot.DataId == source.DataId) Slot.MoveFrom(source);
        else Slot.Swap(source);
        if (Slot.Count > 0) GLOBAL.SoundLibrary.onDropBag.PlaySound();
        return true;
    }
}
