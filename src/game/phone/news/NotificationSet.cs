namespace phone;

/// <summary>
/// What she has not looked at yet, in the order in which it came. <see cref="MenuNotificationState"/> tells of each change.
/// </summary>
/// <param name="owner">Who tells that something is new or was seen.</param>
/// <param name="unique">Whether the same thing can be new only once.</param>
public sealed class NotificationSet<T>(MenuNotificationState owner, bool unique)
{
    private readonly List<T> _entries = [];

    public int Count => _entries.Count;

    public bool Contains(T entry) => _entries.Contains(entry);

    /// <summary>Whoever hears of it meets the set as it was before.</summary>
    public void Add(T entry)
    {
        if (unique && Contains(entry)) return;

        owner.TellChanged();
        _entries.Add(entry);
    }

    /// <inheritdoc cref="Add"/>
    public void Remove(T entry)
    {
        owner.TellChanged();
        _entries.Remove(entry);
    }

    /// <summary>Whoever hears of it meets the set empty.</summary>
    public void Clear()
    {
        Forget();
        owner.TellChanged();
    }

    /// <summary>Takes over what a saved game holds, without a word.</summary>
    internal void Restore(IEnumerable<T> entries) => _entries.AddRange(entries);

    /// <summary>All of them, in their order.</summary>
    internal IEnumerable<T> Entries => _entries;

    /// <summary>Empties it without a word.</summary>
    internal void Forget() => _entries.Clear();
}
