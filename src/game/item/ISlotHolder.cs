namespace item;

/// <summary>A widget that shows a slot and can be dragged. Dropped on a villager, it offers the items of the slot.</summary>
public interface ISlotHolder
{
    /// <summary>An item of the stack, or null if the slot is empty.</summary>
    IItem? Item { get; }
    InventorySlot? Slot { get; }

    /// <summary>
    /// How many items a drop moves; the whole stack by default. Part of a stack is never swapped with another one.
    /// </summary>
    int Count => Slot?.Count ?? 0;
}
