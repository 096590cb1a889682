namespace tovarine.util;

/// <summary>
/// Reuses its items in order, and creates a new one only if all are in use. For rows of a list that is often filled anew.
/// Not used by the game.
/// </summary>
public sealed class RecyclingList<T>(Func<T> factory, Action<T> reset)
{
    private readonly List<T> _items = [];
    private int _next;

    public T Next()
    {
        if (_next == _items.Count) _items.Add(factory());
        return _items[_next++];
    }

    /// <summary>Resets all items, even those that were not in use, and starts again with the first one.</summary>
    public void Clear()
    {
        _items.ForEach(reset);
        _next = 0;
    }
}
