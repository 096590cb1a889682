namespace dialog;

/// <summary>
/// Knows whose turn it is among the parts of a talk that are said one for each talk: see <see cref="DialogNodeType.SceneSave"/>.
/// After the last one the first has its turn again.
/// </summary>
internal sealed class Turns
{
    private DialogNode? _first;
    private DialogNode? _current;

    /// <summary>The part with which the next talk goes on, if any.</summary>
    public DialogNode? Next { get; private set; }

    /// <summary>Whether this belongs to the talk that is going on. If not, the next one begins with it.</summary>
    public bool Allow(DialogNode node)
    {
        if (node.Type == DialogNodeType.Normal) return true;

        _first ??= _current = node;
        if (node == _current) return true;

        _current = node == Next ? node : null;
        Next = node;
        return _current is not null;
    }

    /// <summary>The talk is over.</summary>
    public void End()
    {
        if (_current == _first) Forget(); // no other part has followed
        else if (_current is not null) Next = _first;
        _current = null;
    }

    public void Forget() => _first = _current = Next = null;
}
