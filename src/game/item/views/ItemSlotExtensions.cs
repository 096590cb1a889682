using userInterface;

namespace item;

/// <summary>Shows the stacks of an inventory in slot widgets.</summary>
internal static class ItemSlotExtensions
{
    /// <summary>Shows this many items of a slot, or an empty slot for 0. A single item needs no number.</summary>
    public static void ShowStack(this ItemSlot view, InventorySlot slot, int count)
    {
        if (count == 0) view.Show(null);
        else view.Show(slot.Icon, count > 1 ? count : 0, (int)slot.Quality);
    }
}
