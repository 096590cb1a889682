using core;

namespace rules;

/// <summary>
/// Stands for the first of several collections whose rule holds. The rules are evaluated at each access. Empty if none holds.
/// </summary>
public abstract class RuledDataCollection<T> : DataCollection<T> where T : class
{
    public new Entry[] entries { get; init; } = [];

    public override int Count => FindActive()?.Count ?? 0;
    public override T? this[int index] => FindActive()?[index];

    public override bool Contains(T item) => FindActive()?.Contains(item) ?? false;
    public override T? RandomItem() => FindActive()?.RandomItem();
    public override void PickRandom(int count, List<T> into) => FindActive()?.PickRandom(count, into);
    public override IEnumerator<T> GetEnumerator() => (FindActive() ?? Enumerable.Empty<T>()).GetEnumerator();

    public DataCollection<T>? FindActive() => entries.FirstOrDefault(static entry => entry.rule.Evaluate()).collection;

    public readonly record struct Entry(Rule rule, DataCollection<T> collection);
}
