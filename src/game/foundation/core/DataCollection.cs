using System.Collections;
using tovarine.util;

namespace core;

/// <summary>
/// Base class for lists that authors write, such as a list of recipes. A subclass may filter the entries by the state of the game.
/// </summary>
public abstract class DataCollection<T> : IEnumerable<T> where T : class
{
    public List<T> entries { get; init; } = [];

    public virtual int Count => entries.Count;
    public virtual T? this[int index] => entries[index];

    public virtual bool Contains(T item) => entries.Contains(item);

    /// <summary>Returns a random entry, or null if no entry is available now.</summary>
    public virtual T? RandomItem() => entries.RandomItem();

    /// <summary>Adds up to <paramref name="count"/> different random entries to a list.</summary>
    public virtual void PickRandom(int count, List<T> into) => entries.PickRandom(count, into);

    public virtual IEnumerator<T> GetEnumerator() => entries.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
