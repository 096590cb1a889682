using System.Collections;
using audio;
using core;
using userInterface;

namespace item;

/// <summary>
/// Widget for an inventory slot. Its stack can be dragged to another one: equal items are merged, and different kinds swapped. The
/// same kind in another quality is refused. The stack stays in its slot until it is dropped, so nothing is lost if the panel closes
/// during a drag.
/// </summary>
public sealed class ItemSlotView : ItemSlot, ISlotHolder
{
    // Pulsing icon, which hints that the item can be used here.
    private const float ZoomAmount = 0.4f;
    private const float ZoomSeconds = 0.5f;

    // Zoom of an item that is selected for the next tap, as a part of ZoomAmount.
    private const float SelectedZoom = 0.6f;

    // Long press. Longer than players usually pause before they drag.
    private const float LongPressSeconds = 0.8f;

    private Coroutine? _longPress;
    private bool _wasLongPress;

    public ItemSlotView(UITheme theme) : base(theme)
    {
        Dropped = AcceptDrop;
        Released = EndDrag;
    }

    /// <summary>Raised after a long press. No click follows.</summary>
    public event Action<ItemSlotView>? OnHold;
    public event Action<ItemSlotView>? OnBeginDragEvent;

    /// <summary>Raised when a drag ends, also because the panel closes.</summary>
    public event Action<ItemSlotView>? OnEndDragEvent;

    /// <summary>Whether a target accepted the last drop.</summary>
    public bool WasDropAccepted { get; private set; }

    public InventorySlot? Slot { get; private set; }
    public IItem? Item => Slot is { Count: > 0 } slot ? slot.Items[0] : null;

    public bool IsPulsing { get; set; }

    /// <summary>Shows the slot as empty, and highlights it, while its stack is open in the <see cref="SplitBox"/>.</summary>
    public bool IsSplit
    {
        get;
        set
        {
            field = IsHighlighted = value;
            if (Slot is not null) Refresh(Slot);
        }
    }

    /// <summary>Called when the tool in this slot is tapped. The icon pulses while this is set.</summary>
    public Action<ToolItem>? ToolTapped { get; set; }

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
        IsPulsing = IsSplit = false;
        ToolTapped = null;
        Show(null);
    }

    /// <summary>Whether the next tap drops the items of this slot on its target.</summary>
    public bool IsSelected() => Stage?.Input.SelectedItem == this;

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Press) BeginLongPress();
        if (touch.Kind is TouchKind.Release or TouchKind.Cancel or TouchKind.DragStart) _longPress?.Stop();
        // Declines a drop by taps on another item: the second tap is meant as a click on that item.
        if (touch.IsByTap && Item is not null) return false;
        if (!base.OnTouch(touch)) return false;

        if (touch.Kind == TouchKind.DragStart) BeginDrag();
        return true;
    }

    protected override void OnClick()
    {
        if (!_wasLongPress)
        {
            if (Item is ToolItem tool && ToolTapped is { } onToolTapped)
            {
                Stage!.Input.SelectedItem = this; // the next tap may be on another plant
                onToolTapped(tool);
            }
            else if (Item is not null) base.OnClick();
        }
        _wasLongPress = false;
    }

    protected override void PaintBehindChildren(in DrawContext context) =>
        base.PaintBehindChildren(context.Scaled(1 + ZoomAmount * GetZoom(context.Now), Size / 2));

    private float GetZoom(double now)
    {
        if (IsSelected()) return SelectedZoom;
        if (!IsPulsing && ToolTapped is null) return 0;

        float phase = (float)(now / ZoomSeconds % 2);
        return phase < 1 ? Ease.Out(phase) : 1 - Ease.Out(phase - 1);
    }

    private void Refresh(InventorySlot slot)
    {
        // An item that enters this slot later is not selected.
        if (slot.Count == 0 && IsSelected()) Stage!.Input.SelectedItem = null;
        IsLocked = slot.Locked;
        this.ShowStack(slot, IsSplit ? 0 : slot.Count);
    }

    private void BeginLongPress()
    {
        _wasLongPress = false;
        _longPress?.Stop();
        if (Item is not null && OnHold is not null) _longPress = Canvas!.Run(WaitForLongPress());
    }

    private IEnumerator WaitForLongPress()
    {
        yield return Wait.Seconds(LongPressSeconds);
        _wasLongPress = true;
        OnHold.RaiseSafely(this, Stage!.Log);
    }

    private void BeginDrag()
    {
        GLOBAL.SoundLibrary.pickUpBag.PlaySound();
        OnBeginDragEvent.RaiseSafely(this, Stage.Current.Log);
    }

    private void EndDrag(bool wasAccepted)
    {
        WasDropAccepted = wasAccepted;
        OnEndDragEvent.RaiseSafely(this, Stage.Current.Log);
    }

    private bool AcceptDrop(ITouchable dragged)
    {
        if (Slot is null or { Locked: true } || dragged is not ISlotHolder { Slot: { Count: > 0 } source } holder) return false;

        IItem newestItem = source.Items[^1]; // the newest is moved first
        if (Slot.Count == 0 || Slot.DataId == source.DataId || holder.Count < source.Count) Slot.MoveFrom(source, holder.Count);
        else Slot.Swap(source);
        if (source.Items.Contains(newestItem)) return false;

        GLOBAL.SoundLibrary.onDropBag.PlaySound();
        return true;
    }
}
