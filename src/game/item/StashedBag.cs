namespace item;

/// <summary>
/// Stores the contents of the player's bag while a cutscene plays, so that items received in it have room. Remembers the slot of
/// each item.
/// </summary>
internal sealed class StashedBag
{
    private readonly List<(InventorySlot Slot, IItem Item)> _entries = [];
    private readonly HashSet<IItem> _unstashedItems = [];

    public bool IsEmpty => _entries.Count == 0;

    /// <summary>All stored items, including those put back into the bag for the cutscene.</summary>
    public IEnumerable<IItem> Items => _entries.Select(static entry => entry.Item);

    public void Stash(Inventory bag)
    {
        _entries.AddRange(bag.Slots.SelectMany(static slot => slot.Items, static (slot, item) => (slot, item)));
        bag.Clear();
    }

    /// <summary>Puts an item back into the bag because the cutscene needs it. Its old slot stays reserved.</summary>
    public void Unstash(IItem item, Inventory bag)
    {
        if (!bag.AddIgnoringLocks(item)) return;

        _unstashedItems.Add(item);
        item.Released += Remove; // items are pooled: the same object may come back as another item
    }

    public void Remove(IItem item) => _entries.RemoveAll(entry => entry.Item == item);

    /// <summary>
    /// Returns all items to their slots, except those used up meanwhile. Result: the items received during the cutscene, which
    /// have no slot yet.
    /// </summary>
    public IItem[] Restore(Inventory bag)
    {
        IItem[] bagItems = [.. bag.Items], receivedItems = [.. bagItems.Except(Items)];
        bag.Clear();
        foreach ((InventorySlot slot, IItem item) in _entries)
        {
            if (!_unstashedItems.Contains(item) || bagItems.Contains(item)) slot.TryAdd(item, ignoreLock: true);
        }
        Clear();
        return receivedItems;
    }

    public void Clear()
    {
        foreach (IItem item in _unstashedItems) item.Released -= Remove;
        _entries.Clear();
        _unstashedItems.Clear();
    }
}
