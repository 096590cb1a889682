namespace item;

/// <summary>
/// A place for one stack: pieces of the same thing, as good as each other. Whatever is moved, swapped or refused, each
/// piece lies in exactly one slot. A piece that is used up leaves its slot by itself.
/// </summary>
public sealed class InventorySlot
{
    private readonly List<IItem> _items = [];

    internal InventorySlot(Inventory inventory) => Inventory = inventory;

    /// <summary>Told once for all that an operation does here.</summary>
    public event Action<InventorySlot>? Changed;

    public Inventory Inventory { get; }

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<IItem> Items => _items;
    public int Count => _items.Count;

    /// <summary>Takes nothing. What it held before can still be taken out.</summary>
    public bool Locked
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Tell();
        }
    }

    // What lies here, or lay here last:

    public int DataId { get; private set; }
    public ItemQuality Quality { get; private set; }
    public int MaxStack { get; private set; }
    public Picture? Icon { get; private set; }

    /// <summary>The coins that she gets for so many pieces of it.</summary>
    public int GetSellPrice(int count) => Count > 0 && _items[0] is ISellable piece ? count * piece.SellPrice : 0;

    /// <param name="item">A piece that lies nowhere else.</param>
    /// <param name="isBeyond">Also when it is locked.</param>
    public bool TryAdd(IItem item, bool isBeyond = false)
    {
        if (!Takes(item, isBeyond)) return false;

        Put(item);
        Tell();
        return true;
    }

    public bool Remove(IItem item)
    {
        if (!Take(item)) return false;

        Tell();
        return true;
    }

    /// <summary>Takes everything out. The pieces stay what they are: nobody has used them.</summary>
    public void Clear()
    {
        if (Count == 0) return;

        TakeAll();
        Tell();
    }

    /// <summary>Takes over as many of another stack as fit and as are wanted, the newest first, and returns how many.</summary>
    public int MoveFrom(InventorySlot source, int most = int.MaxValue)
    {
        if (source == this) return 0;

        int taken = 0;
        for (; source.Count > 0 && taken < most && Takes(source._items[^1]); taken++) Put(source.TakeLast());
        if (taken == 0) return 0;

        Tell();
        source.Tell();
        return taken;
    }

    /// <summary>The two stacks trade places, unless one of the slots is locked or there is nothing to get.</summary>
    public void Swap(InventorySlot source)
    {
        if (source == this || source.Count == 0 || Locked || source.Locked) return;

        IItem[] mine = TakeAll(), others = source.TakeAll();
        Array.ForEach(others, Put);
        Array.ForEach(mine, source.Put);
        Tell();
        source.Tell();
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

    private void Tell()
    {
        Changed.Tell(this, Stage.Current.Log);
        Inventory.Tell();
    }
}
