namespace item;

/// <summary>
/// A slot for one stack: items of the same kind and quality. Through all moves and swaps, each item is in exactly one slot. An
/// item that is used up leaves its slot by itself.
/// </summary>
public sealed class InventorySlot
{
    private readonly List<IItem> _items = [];

    internal InventorySlot(Inventory inventory) => Inventory = inventory;

    /// <summary>Raised once per operation, however many items it moves.</summary>
    public event Action<InventorySlot>? Changed;

    public Inventory Inventory { get; }

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<IItem> Items => _items;
    public int Count => _items.Count;

    /// <summary>A locked slot accepts nothing. Items that are already in it can be taken out.</summary>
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

    /// <summary>Coins that the player gets for this many items; 0 if they can't be sold.</summary>
    public int GetSellPrice(int count) => Count > 0 && _items[0] is ISellable piece ? count * piece.SellPrice : 0;

    /// <param name="item">An item that is in no other slot.</param>
    /// <param name="isBeyond">Accept it even if the slot is locked.</param>
    public bool TryAdd(IItem item, bool isBeyond = false)
    {
        if (!Takes(item, isBeyond)) return false;

        Put(item);
        NotifyChanged();
        return true;
    }

    public bool Remove(IItem item)
    {
        if (!Take(item)) return false;

        NotifyChanged();
        return true;
    }

    /// <summary>Takes all items out. They aren't released, and can be put elsewhere.</summary>
    public void Clear()
    {
        if (Count == 0) return;

        TakeAll();
        NotifyChanged();
    }

    /// <summary>
    /// Moves up to <paramref name="most"/> items from another slot, newest first, as far as they fit. Returns how many.
    /// </summary>
    public int MoveFrom(InventorySlot source, int most = int.MaxValue)
    {
        if (source == this) return 0;

        int taken = 0;
        for (; source.Count > 0 && taken < most && Takes(source._items[^1]); taken++) Put(source.TakeLast());
        if (taken == 0) return 0;

        NotifyChanged();
        source.NotifyChanged();
        return taken;
    }

    /// <summary>Exchanges the two stacks. Does nothing if one of the slots is locked or the source is empty.</summary>
    public void Swap(InventorySlot source)
    {
        if (source == this || source.Count == 0 || Locked || source.Locked) return;

        IItem[] mine = TakeAll(), others = source.TakeAll();
        Array.ForEach(others, Put);
        Array.ForEach(mine, source.Put);
        NotifyChanged();
        source.NotifyChanged();
    }

    private bool Takes(IItem item, bool isBeyond = false) =>
        (!Locked || isBeyond) && (Count == 0 || (Count < MaxStack && IItem.IsSameItem(_items[0], item)));

    private void Put(IItem item)
    {
        if (Count == 0) (DataId, Quality, MaxStack, Icon) = (item.DataId, item.Quality, item.MaxStack, item.Data.icon);
        _items.Add(item);
        item.Released += Drop;
    }

    private bool Take(IItem item)
    {
        item.Released -= Drop;
        return _items.Remove(item);
    }

    private IItem TakeLast()
    {
        IItem last = _items[^1];
        Take(last);
        return last;
    }

    private IItem[] TakeAll()
    {
        IItem[] all = [.. _items];
        foreach (IItem item in all) Take(item);
        return all;
    }

    private void Drop(IItem item) => Remove(item);

    private void NotifyChanged()
    {
        Changed.RaiseSafely(this, Stage.Current.Log);
        Inventory.NotifyChanged();
    }
}
