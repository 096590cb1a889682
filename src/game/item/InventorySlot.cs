namespace item;

/// <summary>
/// A slot for one stack: items of the same kind and quality. Through all moves and swaps, each item is in exactly one slot. An
/// item that is used up leaves its slot by itself.
/// </summary>
public sealed class InventorySlot
{
    private readonly List<IItem> _items = [];

    internal InventorySlot(Inventory inventory) => Inventory = inventory;

    /// <summary>Raised after each change of the slot: once per operation, however many items the operation moves.</summary>
    public event Action<InventorySlot>? Changed;

    public Inventory Inventory { get; }

    /// <summary>The items of the stack, oldest first.</summary>
    public IReadOnlyList<IItem> Items => _items;
    public int Count => _items.Count;

    /// <summary>Whether the slot accepts nothing. Items that are already in a locked slot can be taken out.</summary>
    public bool Locked
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            NotifyChanged();
        }
    }

    // Kind of the current stack or, in an empty slot, of the last one:

    public int DataId { get; private set; }
    public ItemQuality Quality { get; private set; }
    public int MaxStack { get; private set; }
    public Picture? Icon { get; private set; }

    /// <summary>Coins that the player gets for this many items; 0 if they have no price. Doesn't check that shops buy them.</summary>
    public int GetSellPrice(int count) => Count > 0 && _items[0] is ISellable sellable ? count * sellable.SellPrice : 0;

    /// <param name="item">An item that is in no other slot.</param>
    /// <param name="ignoreLock">Accept it even if the slot is locked.</param>
    public bool TryAdd(IItem item, bool ignoreLock = false)
    {
        if (!Accepts(item, ignoreLock)) return false;

        AddSilently(item);
        NotifyChanged();
        return true;
    }

    public bool Remove(IItem item)
    {
        if (!RemoveSilently(item)) return false;

        NotifyChanged();
        return true;
    }

    /// <summary>Takes all items out. They aren't released, and can be put elsewhere.</summary>
    public void Clear()
    {
        if (Count == 0) return;

        RemoveAllSilently();
        NotifyChanged();
    }

    /// <summary>
    /// Moves up to <paramref name="maxCount"/> items from another slot, newest first, as far as they fit. Returns how many.
    /// </summary>
    public int MoveFrom(InventorySlot source, int maxCount = int.MaxValue)
    {
        if (source == this) return 0;

        int movedCount = 0;
        while (movedCount < maxCount && source.Count > 0 && Accepts(source._items[^1]))
        {
            AddSilently(source.RemoveLastSilently());
            movedCount++;
        }
        if (movedCount == 0) return 0;

        NotifyChanged();
        source.NotifyChanged();
        return movedCount;
    }

    /// <summary>Exchanges the two stacks. Does nothing if one of the slots is locked or the source is empty.</summary>
    public void Swap(InventorySlot source)
    {
        if (source == this || source.Count == 0 || Locked || source.Locked) return;

        IItem[] ownItems = RemoveAllSilently(), otherItems = source.RemoveAllSilently();
        Array.ForEach(otherItems, AddSilently);
        Array.ForEach(ownItems, source.AddSilently);
        NotifyChanged();
        source.NotifyChanged();
    }

    private bool Accepts(IItem item, bool ignoreLock = false) =>
        (!Locked || ignoreLock) && (Count == 0 || (Count < MaxStack && IItem.IsSameItem(_items[0], item)));

    private void AddSilently(IItem item)
    {
        if (Count == 0)
        {
            DataId = item.DataId;
            Quality = item.Quality;
            MaxStack = item.MaxStack;
            Icon = item.Data.icon;
        }
        _items.Add(item);
        item.Released += OnItemReleased;
    }

    private bool RemoveSilently(IItem item)
    {
        item.Released -= OnItemReleased;
        return _items.Remove(item);
    }

    private IItem RemoveLastSilently()
    {
        IItem last = _items[^1];
        RemoveSilently(last);
        return last;
    }

    private IItem[] RemoveAllSilently()
    {
        IItem[] removedItems = [.. _items];
        foreach (IItem item in removedItems) RemoveSilently(item);
        return removedItems;
    }

    private void OnItemReleased(IItem item) => Remove(item);

    private void NotifyChanged()
    {
        Changed.RaiseSafely(this, Stage.Current.Log);
        Inventory.NotifyChanged();
    }
}
