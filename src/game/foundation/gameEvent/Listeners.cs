using System.Collections.Immutable;

namespace gameEvent;

/// <summary>The listeners of one type of event, in the order in which they were added.</summary>
internal sealed class Listeners
{
    // Immutable, so that listeners can be added and removed during an enumeration.
    private ImmutableArray<Delegate> _listeners = [];

    public void Add(Delegate listener) => _listeners = _listeners.Add(listener);

    /// <summary>Removes a listener. If it was added several times, only the last entry is removed.</summary>
    public void Remove(Delegate listener)
    {
        int index = _listeners.LastIndexOf(listener);
        if (index >= 0) _listeners = _listeners.RemoveAt(index);
    }

    public void Clear() => _listeners = [];

    public ImmutableArray<Delegate>.Enumerator GetEnumerator() => _listeners.GetEnumerator();
}
