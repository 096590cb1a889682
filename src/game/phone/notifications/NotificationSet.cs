namespace phone;

/// <summary>
/// A list of entries that the player hasn't looked at yet, oldest first. Changes raise <see cref="MenuNotificationState.Changed"/>,
/// except when a game begins.
/// </summary>
/// <param name="owner">The object that raises the event.</param>
/// <param name="unique">Whether to ignore an entry that is already in the list.</param>
public sealed class NotificationSet<T>(MenuNotificationState owner, bool unique)
{
    private readonly List<T> _entries = [];

    public int Count => _entries.Count;
    internal IEnumerable<T> Entries => _entries;

    public bool Contains(T entry) => _entries.Contains(entry);

    /// <summary>Raises the event before the change, so listeners still see the old list.</summary>
    public void Add(T entry)
    {
        if (unique && Contains(entry)) return;

        owner.RaiseChanged();
        _entries.Add(entry);
    }

    /// <summary>Raises the event before the change, and also if the entry isn't in the list.</summary>
    public void Remove(T entry)
    {
        owner.RaiseChanged();
        _entries.Remove(entry);
    }

    /// <summary>Raises the event after the change, so listeners see the empty list.</summary>
    public void Clear()
    {
        ClearSilently();
        owner.RaiseChanged();
    }

    /// <summary>Adds the entries of a saved game without raising the event.</summary>
    internal void Restore(IEnumerable<T> entries) => _entries.AddRange(entries);

    /// <summary>Clears the list without raising the event.</summary>
    internal void ClearSilently() => _entries.Clear();
}
