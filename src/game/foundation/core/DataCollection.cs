using System.Collections;
using tovarine.util;

namespace core;

/// <summary>
/// A list that authors write: goods that somebody asks for, recipes, quests. What it holds can depend on how the game
/// stands.
/// </summary>
public abstract class DataCollection<T> : IEnumerable<T> where T : class
{
    public List<T> entries { get; init; } = [];

    public virtual int Count => entries.Count;
    public virtual T? this[int index] => entries[index];

    public virtual bool Contains(T item) => entries.Contains(item);

    /// <summary>One of them by chance; null only when no rule lets any be there now.</summary>
    public virtual T? RandomItem() => entries.RandomItem();

    /// <summary>Puts up to <paramref name="count"/> different ones, by chance, behind what the list already holds.</summary>
    public virtual void PickRandom(int count, List<T> into) => entries.PickRandom(count, into);

    public virtual IEnumerator<T> GetEnumerator() => entries.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
