namespace dialog;

/// <summary>
/// Fills in what an author left open in a text: [player], or [itemquest] and [questreward] while somebody wants something.
/// </summary>
public interface ISubstitutionTextProcessor
{
    /// <param name="tag">As it stands in the text, brackets included.</param>
    /// <returns>What to read instead. A tag that it does not know comes back as it is.</returns>
    string? ReplaceTag(string tag);
}
