namespace tovarine.util;

/// <summary>
/// Priority queue that returns the item of the highest rank first. The items are integers below the capacity. Their positions are
/// stored, so that <see cref="Contains"/> and <see cref="UpdateItem"/> need no search: the path finder calls them for each
/// neighbour of each cell.
/// </summary>
public sealed class Heap(int capacity)
{
    private readonly (int Item, long Rank)[] _entries = new (int, long)[capacity];
    private readonly int[] _positions = new int[capacity];

    public int Count { get; private set; }

    public bool Contains(int item) => _positions[item] < Count && _entries[_positions[item]].Item == item;

    public void Add(int item, long rank)
    {
        ArgumentOutOfRangeException.ThrowIfEqual(Count, _entries.Length);
        SortUp(Count++, (item, rank));
    }

    public int RemoveFirst()
    {
        ArgumentOutOfRangeException.ThrowIfZero(Count);
        int first = _entries[0].Item;
        SortDown(0, _entries[--Count]);
        return first;
    }

    /// <summary>Moves an item up after its rank has risen.</summary>
    public void UpdateItem(int item, long rank) => SortUp(_positions[item], (item, rank));

    public void Clear() => Count = 0;

    /// <summary>Puts an entry at this index, or above it if its parents have a lower rank.</summary>
    private void SortUp(int index, (int Item, long Rank) entry)
    {
        while (index > 0)
        {
            int parent = (index - 1) / 2;
            if (entry.Rank <= _entries[parent].Rank) break;

            SetEntry(_entries[parent], index);
            index = parent;
        }
        SetEntry(entry, index);
    }

    /// <summary>Puts an entry at this index, or below it if its children have a higher rank.</summary>
    private void SortDown(int index, (int Item, long Rank) entry)
    {
        while (true)
        {
            int child = GreaterChildOf(index);
            if (child >= Count || entry.Rank >= _entries[child].Rank) break;

            SetEntry(_entries[child], index);
            index = child;
        }
        SetEntry(entry, index);
    }

    /// <summary>Index of the child with the higher rank. At least <see cref="Count"/> if there is no child.</summary>
    private int GreaterChildOf(int index)
    {
        int left = 2 * index + 1;
        int right = left + 1;
        return right < Count && _entries[left].Rank < _entries[right].Rank ? right : left;
    }

    private void SetEntry((int Item, long Rank) entry, int index)
    {
        _entries[index] = entry;
        _positions[entry.Item] = index;
    }
}
