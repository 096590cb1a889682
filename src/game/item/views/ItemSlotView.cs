using System.Collections;
using audio;
using core;
using userInterface;

namespace item;

/// <summary>
/// Widget for an inventory slot. Its stack can be dragged to another one: equal items are merged, others swapped. The stack stays
/// in its slot until it is dropped, so nothing is lost if the panel closes during a drag.
/// </summary>
public sealed class ItemSlotView : ItemSlot, ISlotHolder
{
    // Pulsing icon, which hints that the item can be used here.
    private const float ZoomAmount = 0.4f;
    private const float ZoomSeconds = 0.5f;

    // Zoom of an item that is selected for the next tap.
    private const float ChosenShare = 0.6f;

    // Long press. Longer than players usually pause before they drag.
    private const float HoldSeconds = 0.8f;

    private Coroutine? _holding;
    private bool _wasHeld;

    public ItemSlotView(UITheme theme) : base(theme)
    {
        Dropped = TakeFrom;
        Released = EndDrag;
    }

    /// <summary>Raised after a long press. No click follows.</summary>
    public event Action<ItemSlotView>? OnHold;
    public event Action<ItemSlotView>? OnBeginDragEvent;

    /// <summary>Also raised when the panel closes during the drag.</summary>
    public event Action<ItemSlotView>? OnEndDragEvent;

    /// <summary>Whether a target accepted the last drop.</summary>
    public bool WasDropAccepted { get; private set; }

    public InventorySlot? Slot { get; private set; }
    public IItem? Item => Slot is { Count: > 0 } slot ? slot.Items[0] : null;

    public bool IsZoomOn { get; set; }

    /// <summary>Shows the slot as empty while its stack is open in the <see cref="SplitBox"/>.</summary>
    public bool IsDivided
    {
        get;
        set
        {
            field = IsChosen = value;
            if (Slot is not null) Refresh(Slot);
        }
    }

    /// <summary>Called when the tool in this slot is tapped. The icon pulses while this is set.</summary>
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
        IsZoomOn = IsDivided = false;
        Use = null;
        Show(null);
    }

    /// <summary>Whether the next tap drops the items of this slot on its target.</summary>
    public bool IsSelected() => Stage?.Input.Chosen == this;

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Press) BeginHold();
        if (touch.Kind is TouchKind.Release or TouchKind.Cancel or TouchKind.DragStart) _holding?.Stop();
        if (touch.IsByTap && Item is not null) return false; // she asks about this one, or wants it on the other side
        if (!base.OnTouch(touch)) return false;

        if (touch.Kind == TouchKind.DragStart) BeginDrag();
        return true;
    }

    protected override void OnClick()
    {
        if (!_wasHeld)
        {
            if (Item is ToolItem tool && Use is { } use)
            {
                Stage!.Input.Chosen = this; // the next tap may be on another plant
                use(tool);
            }
            else if (Item is not null) base.OnClick();
        }
        _wasHeld = false;
    }

    protected override void PaintFace(in DrawContext context) =>
        base.PaintFace(context.Scaled(1 + ZoomAmount * ZoomAt(context.Now), Size / 2));

    private float ZoomAt(double now)
    {
        if (IsSelected()) return ChosenShare;
        if (!IsZoomOn && Use is null) return 0;

        float beat = (float)(now / ZoomSeconds % 2);
        return beat < 1 ? Ease.Out(beat) : 1 - Ease.Out(beat - 1);
    }

    private void Refresh(InventorySlot slot)
    {
        // What comes to lie here next she has not chosen.
        if (slot.Count == 0 && IsSelected()) Stage!.Input.Chosen = null;
        IsLocked = slot.Locked;
        int count = IsDivided ? 0 : slot.Count;
        Show(count > 0 ? slot.Icon : null, count > 1 ? count : 0, count > 0 ? (int)slot.Quality : 0);
    }

    private void BeginHold()
    {
        _wasHeld = false;
        _holding?.Stop();
        if (Item is not null && OnHold is not null) _holding = Canvas!.Run(Hold());
    }

    private IEnumerator Hold()
    {
        yield return Wait.Seconds(HoldSeconds);
        _wasHeld = true;
        OnHold.RaiseSafely(this, Stage!.Log);
    }

    private void BeginDrag()
    {
        GLOBAL.SoundLibrary.pickUpBag.PlaySound();
        OnBeginDragEvent.RaiseSafely(this, Stage.Current.Log);
    }

    private void EndDrag(bool wasTaken)
    {
        WasDropAccepted = wasTaken;
        OnEndDragEvent.RaiseSafely(this, Stage.Current.Log);
    }

    private bool TakeFrom(ITouchable carried)
    {
        if (Slot is null or { Locked: true } || carried is not ISlotHolder { Slot: { Count: > 0 } source } things) return false;

        IItem first = source.Items[^1]; // the newest is moved first
        if (Slot.Count == 0 || Slot.DataId == source.DataId || things.Count < source.Count) Slot.MoveFrom(source, things.Count);
        else Slot.Swap(source);
        if (source.Items.Contains(first)) return false;

        GLOBAL.SoundLibrary.onDropBag.PlaySound();
        return true;
    }
}
