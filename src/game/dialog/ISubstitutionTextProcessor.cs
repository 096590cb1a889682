namespace dialog;

/// <summary>Fills in the tags of a text, such as [player], or [itemquest] and [questreward] while there is a demand.</summary>
public interface ISubstitutionTextProcessor
{
    /// <param name="tag">The tag, including its brackets.</param>
    /// <returns>The replacement, or null to remove the tag. An unknown tag is returned as it is.</returns>
    string? ReplaceTag(string tag);
}
