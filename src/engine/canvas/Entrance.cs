namespace engine;

/// <summary>
/// What comes over the world is unseen until all its pictures are there: a heading would hang in the air without its panel.
/// What hides the world comes at once, since there would be nothing else to see.
/// </summary>
internal struct Entrance
{
    // A picture that takes longer must not hold up the others.
    private const int MostFrames = 12;

    private long _lastRound;
    private int _frames;

    /// <summary>Comes whenever it is about to be drawn. Null when it has already been seen.</summary>
    public DrawMark? Begin(DrawList list)
    {
        if (list.Round != _lastRound + 1) _frames = 0;
        _lastRound = list.Round;
        return _frames < MostFrames ? list.Mark() : null;
    }

    /// <summary>Takes it back from the list if a picture is missing and it can wait.</summary>
    public void End(DrawList list, in DrawMark before, bool canWait)
    {
        bool isWhole = !canWait || list.Missing == before.Missing;
        _frames = isWhole ? MostFrames : _frames + 1;
        if (!isWhole) list.BackTo(before);
    }
}
