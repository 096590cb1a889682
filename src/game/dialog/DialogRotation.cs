namespace dialog;

/// <summary>
/// Keeps track of the parts that take turns, one part per dialogue: see <see cref="DialogNodeType.SceneSave"/>. For example, part A
/// leads to B, and B to C. The first dialogue plays A. Where A leads to B, <see cref="TryEnter"/> refuses, and the dialogue ends. The
/// second dialogue begins with B, the third one with C, and the fourth one with A again.
/// </summary>
internal sealed class DialogRotation
{
    // The part that follows the last one.
    private DialogNode? _first;

    // The part of the running dialogue, or null after it.
    private DialogNode? _current;

    /// <summary>The part with which the next dialogue begins, or null.</summary>
    public DialogNode? Next { get; private set; }

    /// <summary>
    /// Returns whether the node belongs to the running dialogue. If not, the caller has to end it, and the next dialogue begins with
    /// the node.
    /// </summary>
    public bool TryEnter(DialogNode node)
    {
        if (node.Type == DialogNodeType.Normal) return true;

        if (_first is null)
        {
            _first = node;
            _current = node;
        }
        if (node == _current) return true;

        bool isBeginning = node == Next; // of a dialogue
        _current = isBeginning ? node : null;
        Next = node;
        return isBeginning;
    }

    /// <summary>Call when the dialogue has ended.</summary>
    public void End()
    {
        if (_current == _first) Clear(); // no other part has followed the first
        else if (_current is not null) Next = _first; // the current part was the last
        _current = null;
    }

    public void Clear()
    {
        _first = null;
        _current = null;
        Next = null;
    }
}
