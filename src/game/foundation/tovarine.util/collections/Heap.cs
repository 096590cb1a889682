namespace tovarine.util;

/// <summary>
/// A queue that always gives the greatest item first. Items know where they lie, so asking for one and moving it up
/// takes no search: the path finder does both for every neighbour of every cell.
/// </summary>
public sealed class Heap<T>(int capacity) where T : class, IHeapItem<T>
{
    private readonly T[] _items = new T[capacity];

    public int Count { get; private set; }

    public bool Contains(T item) => item.HeapIndex < Count && _items[item.HeapIndex] == item;

    public void Add(T item)
    {
        ArgumentOutOfRangeException.ThrowIfEqual(Count, _items.Length);
        Put(item, Count++);
        SortUp(item);
    }

    public T RemoveFirst()
    {
        ArgumentOutOfRangeException.ThrowIfZero(Count);
        T first = _items[0];
        T last = _items[--Count];
        Put(last, 0);
        SortDown(last);
        return first;
    }

    /// <summary>Moves an item up that has become greater. One that has become smaller stays where it is.</summary>
    public void UpdateItem(T item) => SortUp(item);

    public void Clear() => Count = 0;

    private void SortUp(T item)
    {
        while (item.HeapIndex > 0)
        {
            T parent = _items[(item.HeapIndex - 1) / 2];
            if (item.CompareTo(parent) <= 0) return;
            Swap(item, parent);
        }
    }

    private void SortDown(T item)
    {
        while (GreaterChildOf(item) is { } child && item.CompareTo(child) < 0) Swap(item, child);
    }

    private T? GreaterChildOf(T item)
    {
        int left = 2 * item.HeapIndex + 1, right = left + 1;
        if (left >= Count) return null;
        return right < Count && _items[left].CompareTo(_items[right]) < 0 ? _items[right] : _items[left];
    }

    private void Swap(T a, T b)
    {
        int place = a.HeapIndex;
        Put(a, b.HeapIndex);
        Put(b, place);
    }

    private void Put(T item, int place)
    {
        _items[place] = item;
        item.HeapIndex = place;
    }
}
