namespace dialog;

/// <summary>
/// Keeps track of the parts that take turns, one part per dialogue: see <see cref="DialogNodeType.SceneSave"/>. After the last
/// part, the first one follows again.
/// </summary>
internal sealed class DialogRotation
{
    private DialogNode? _first;
    private DialogNode? _current;

    /// <summary>The part with which the next dialogue begins, or null.</summary>
    public DialogNode? Next { get; private set; }

    /// <summary>Returns whether the node belongs to the running dialogue. If not, the next dialogue begins with it.</summary>
    public bool Allow(DialogNode node)
    {
        if (node.Type == DialogNodeType.Normal) return true;

        _first ??= _current = node;
        if (node == _current) return true;

        _current = node == Next ? node : null;
        Next = node;
        return _current is not null;
    }

    /// <summary>Call when the dialogue has ended.</summary>
    public void End()
    {
        if (_current == _first) Clear(); // no other part has followed
        else if (_current is not null) Next = _first;
        _current = null;
    }

    public void Clear() => _first = _current = Next = null;
}
