namespace item;

/// <summary>What shows a slot on the screen. Dropped on somebody, it brings him what lies in it.</summary>
public interface ISlotHolder
{
    /// <summary>The first piece of the stack, or null when there is none.</summary>
    IItem? Item { get; }
    InventorySlot? Slot { get; }

    /// <summary>How much of the stack it brings. A part of one never trades places with another.</summary>
    int Count => Slot?.Count ?? 0;
}
