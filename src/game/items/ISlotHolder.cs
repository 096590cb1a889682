namespace item;

/// <summary>What shows a slot on the screen. Dropped on somebody, it brings her what lies in it.</summary>
public interface ISlotHolder
{
    InventorySlot? Slot { get; }
}
