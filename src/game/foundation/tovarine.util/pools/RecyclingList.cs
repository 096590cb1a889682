namespace tovarine.util;

/// <summary>
/// Hands out its items in order and makes a new one only when all are in use: for the rows of a list that is filled again and again.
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

    /// <summary>Resets every item, also those that were not in use, and begins with the first again.</summary>
    public void Clear()
    {
        _items.ForEach(reset);
        _next = 0;
    }
}
