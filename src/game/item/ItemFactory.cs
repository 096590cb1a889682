namespace item;

/// <summary>Object pool for one class of items.</summary>
public interface IItemFactory
{
    IItem CreateItem(ItemData data, ItemQuality quality);
    void ReleaseItem(IItem item);
}

/// <summary>Object pool. Reuses the item that was released first, and creates a new one only if the pool is empty.</summary>
public sealed class ItemFactory<T> : IItemFactory where T : Item, new()
{
    private readonly Queue<T> _pool = new();

    public IItem CreateItem(ItemData data, ItemQuality quality)
    {
        T item = _pool.TryDequeue(out T? pooledItem) ? pooledItem : new T();
        item.Begin(data, quality);
        return item;
    }

    public void ReleaseItem(IItem item)
    {
        if (item is not T { IsInUse: true } usedItem) return;

        usedItem.End();
        _pool.Enqueue(usedItem);
    }
}
