namespace dialog;

/// <summary>
/// Picks the next of several nodes: the one with the most rules among those that can play now. Of equally many, it is one that stops
/// playing at some time, or else the first one in the file.
/// </summary>
public static class DialogNodePicker
{
    /// <summary>Returns null if none of the nodes can play.</summary>
    public static DialogNode? Pick(IReadOnlyList<DialogNode> candidates) =>
        candidates.OrderByDescending(static node => node.Rules.Count)
            .ThenByDescending(static node => node.PlayType != DialogPlayType.Normal).ThenBy(static node => node.Line)
            .FirstOrDefault(static node => node.CanPlay());
}
