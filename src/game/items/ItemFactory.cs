namespace item;

/// <summary>Makes the pieces of one class of item, and takes them back to use them again.</summary>
public interface IItemFactory
{
    IItem CreateItem(ItemData data, ItemQuality quality);
    void ReleaseItem(IItem item);
}

/// <summary>Makes pieces of one class. What comes back first goes out first, and a new one is made only when none is left.</summary>
public sealed class ItemFactory<T> : IItemFactory where T : Item, new()
{
    private readonly Queue<T> _free = new();

    public IItem CreateItem(ItemData data, ItemQuality quality)
    {
        T item = _free.TryDequeue(out T? used) ? used : new T();
        item.Begin(data, quality);
        return item;
    }

    public void ReleaseItem(IItem item)
    {
        if (item is not T { IsOut: true } piece) return;

        piece.End();
        _free.Enqueue(piece);
    }
}
