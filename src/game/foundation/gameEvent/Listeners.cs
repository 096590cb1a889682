using System.Collections.Immutable;

namespace gameEvent;

/// <summary>Who listens to one kind of event, in the order in which they came.</summary>
internal sealed class Listeners
{
    // Replaced, never changed: whoever walks along it meets those who listened when the walk began.
    private ImmutableArray<Delegate> _now = [];

    public void Add(Delegate listener) => _now = _now.Add(listener);

    /// <summary>Takes off the one that came last, if it came several times.</summary>
    public void Remove(Delegate listener)
    {
        int place = _now.LastIndexOf(listener);
        if (place >= 0) _now = _now.RemoveAt(place);
    }

    public void Clear() => _now = [];

    public ImmutableArray<Delegate>.Enumerator GetEnumerator() => _now.GetEnumerator();
}
