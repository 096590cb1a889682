using localization;

namespace item;

/// <summary>
/// A row of slots: a bag, a chest, or a table to put items on. A growing inventory is never full, as it adds slots when needed.
/// <see cref="ItemDatabase"/> creates and recycles the items.
/// </summary>
public sealed class Inventory
{
    private readonly List<InventorySlot> _slots = [];
    private readonly bool _grows;

    public Inventory(int slots, bool grows = false)
    {
        _grows = grows;
        for (int i = 0; i < slots; i++) _slots.Add(new InventorySlot(this));
    }

    /// <summary>Raised after any change of a slot, after the slot's own event.</summary>
    public event Action? Changed;

    /// <summary>Title for the player, in the current language.</summary>
    public string Name { get => TranslationTracker.Retranslate(field); set; } = "";
    public IReadOnlyList<InventorySlot> Slots => _slots;

    /// <summary>The slots that aren't empty.</summary>
    public IEnumerable<InventorySlot> Stacks => _slots.Where(static slot => slot.Count > 0);
    public IEnumerable<IItem> Items => _slots.SelectMany(static slot => slot.Items);
    public bool IsEmpty => _slots.TrueForAll(static slot => slot.Count == 0);

    /// <summary>Whether there is no free slot. Items may still fit onto a stack.</summary>
    public bool IsFull => _slots.TrueForAll(static slot => slot.Locked || slot.Count > 0);

    /// <summary>Adds an item to the first slot that accepts it. False if none does.</summary>
    public bool Add(IItem item)
    {
        foreach (InventorySlot slot in _slots)
        {
            if (slot.TryAdd(item)) return true;
        }
        if (!_grows) return false;

        _slots.Add(new InventorySlot(this));
        return _slots[^1].TryAdd(item);
    }

    /// <summary>
    /// Like <see cref="Add"/>, but uses a locked slot if no other is free. An item taken out of a locked slot can't be put back.
    /// </summary>
    public bool AddIgnoringLocks(IItem item) => Add(item) || _slots.Any(slot => slot.TryAdd(item, ignoreLock: true));

    /// <summary>
    /// Moves as much as fits of a stack from a slot of this or another inventory. Stops at the original count, since the source
    /// slot may be refilled during the move.
    /// </summary>
    public void MoveFrom(InventorySlot source)
    {
        int remaining = source.Count;
        foreach (InventorySlot slot in _slots) remaining -= slot.MoveFrom(source, remaining);
    }

    /// <summary>Removes an item from whichever slot holds it. False if none does.</summary>
    public bool Remove(IItem item)
    {
        foreach (InventorySlot slot in _slots)
        {
            if (slot.Remove(item)) return true;
        }
        return false;
    }

    public void Clear() => _slots.ForEach(static slot => slot.Clear());

    /// <summary>Replaces the contents of the list by all items of this type.</summary>
    public void CollectItems(List<IItem> items, ItemType type) => Collect(items, first => first.ItemType == type);

    /// <summary>Replaces the contents of the list by all items of this kind, whatever their quality.</summary>
    public void CollectItems(List<IItem> items, ItemData data) => Collect(items, first => first.DataId == data.id);

    internal void NotifyChanged() => Changed.RaiseSafely(Stage.Current.Log);

    private void Collect(List<IItem> items, Predicate<IItem> matches)
    {
        items.Clear();
        foreach (InventorySlot slot in _slots)
        {
            if (slot.Count > 0 && matches(slot.Items[0])) items.AddRange(slot.Items);
        }
    }
}
