using System.Text.RegularExpressions;

namespace rules;

/// <summary>
/// Matches sentences that are built like an example. In "give APPLE 3", the word in capitals stands for any name, and the number for
/// any number.
/// </summary>
internal sealed partial class SentencePattern(string example)
{
    // Also a decimal number or a range: 3, -5, 0.5, 2-4.
    private const string Number = @"([+-]?\d{1,9}(?:[-.]\d{1,9})?)";
    private const string Name = "(.+)";

    private readonly string[] _fixedTexts = Placeholder.Split(example);

    // Created on first use. Thousands of lines are compared with hundreds of patterns, and a fixed word rules out most of them.
    private Regex Pattern => field ??= new Regex($"^{GetPattern()}$");

    [GeneratedRegex(@"[+-]?\d+(?:\.\d+)?|[A-Z]{2,}")]
    private static partial Regex Placeholder { get; }

    /// <summary>Matches a text, with the arguments as groups. Null if the text is built differently.</summary>
    public Match? Match(string text) =>
        text.StartsWith(_fixedTexts[0], StringComparison.Ordinal)
        && text.EndsWith(_fixedTexts[^1], StringComparison.Ordinal)
        && Array.TrueForAll(_fixedTexts, fixedText => text.Contains(fixedText, StringComparison.Ordinal))
        && Pattern.Match(text) is { Success: true } match
            ? match
            : null;

    private string GetPattern()
    {
        IEnumerable<string> groups =
            Placeholder.Matches(example).Select(static placeholder => char.IsLetter(placeholder.Value[^1]) ? Name : Number);
        return string.Concat(_fixedTexts.Zip(groups.Append(""), static (fixedText, group) => Regex.Escape(fixedText) + group));
    }
}
