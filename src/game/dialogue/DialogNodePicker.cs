namespace dialog;

/// <summary>
/// Decides what is said when several things could be: the most particular of those that fit
/// now. Of equals it is the first in the file.
/// </summary>
public static class DialogNodePicker
{
    /// <summary>Null when none of them fits.</summary>
    public static DialogNode? Pick(IReadOnlyList<DialogNode> candidates) =>
        candidates.OrderByDescending(static node => node.Rules.Count).ThenBy(static node => node.Line)
            .FirstOrDefault(static node => node.CanPlay());
}
