using userInterface;

namespace item;

/// <summary>A window with item slots. An item that is dropped beside the slots goes to any free one.</summary>
internal abstract class ItemPanel(UITheme theme, string title, string icon, bool isIndigo = false)
    : PaperWindow(theme, title, icon, isIndigo)
{
    /// <summary>Handles an item that is dropped beside the slots. Returns false if it is already in this inventory.</summary>
    public Func<ItemSlotView, bool>? Dropped { get; set; }

    public override bool OnTouch(in Touch touch) =>
        touch is { Kind: TouchKind.Drop, Dragged: ItemSlotView slotView } && Dropped?.Invoke(slotView) == true;
}
