namespace item;

/// <summary>Something dragged that stands for a stack: whoever it is dropped on finds the pieces here.</summary>
public interface ISlotHolder
{
    /// <summary>The first piece of the stack, or null when there is none.</summary>
    IItem? Item { get; }
    InventorySlot? Slot { get; }
}
