using System.Collections.Immutable;

namespace gameEvent;

/// <summary>The listeners of one type of event, in the order in which they were added.</summary>
internal sealed class Listeners
{
    // Immutable, so that listeners can be added and removed during an enumeration.
    private ImmutableArray<Delegate> _now = [];

    public void Add(Delegate listener) => _now = _now.Add(listener);

    /// <summary>Removes a listener. If it was added several times, only the last entry is removed.</summary>
    public void Remove(Delegate listener)
    {
        int place = _now.LastIndexOf(listener);
        if (place >= 0) _now = _now.RemoveAt(place);
    }

    public void Clear() => _now = [];

    public ImmutableArray<Delegate>.Enumerator GetEnumerator() => _now.GetEnumerator();
}
