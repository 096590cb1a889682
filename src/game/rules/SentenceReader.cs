namespace rules;

/// <summary>
/// Parses one kind of sentence in content, such as conditions. Each pattern is given by an example, in which a number stands for
/// any number and a word in capitals for any name. The first matching pattern is used.
/// </summary>
public sealed class SentenceReader<T>(string kind, params (string Example, Func<SentenceArguments, T> Read)[] sentences)
{
    private readonly SentencePattern[] _patterns = [.. sentences.Select(static sentence => new SentencePattern(sentence.Example))];

    /// <exception cref="FormatException">The text matches no pattern, or refers to something that doesn't exist.</exception>
    public T Read(string text, ContentNames names)
    {
        for (int i = 0; i < sentences.Length; i++)
        {
            if (_patterns[i].Match(text) is { } match) return sentences[i].Read(new SentenceArguments(match.Groups, names));
        }

        string hint = SuggestCorrection(text) is { } suggestion
            ? $"Did you mean \"{suggestion}\"?"
            : $"Write it like one of these: {string.Join("; ", ExamplesFor(text))}";
        throw new FormatException($"\"{text}\" is no {kind}. {hint}");
    }

    /// <summary>Corrects one misspelled word. Returns null if no pattern matches even then.</summary>
    private string? SuggestCorrection(string text)
    {
        string[] words = text.Split(' ');
        string[] knownWords = [.. sentences.SelectMany(static sentence => sentence.Example.Split(' ')).Distinct()];
        IEnumerable<string> corrections =
            from i in Enumerable.Range(0, words.Length)
            where !knownWords.Contains(words[i])
            from word in Spelling.FindSimilar(words[i], knownWords)
            where !word.Any(char.IsUpper) // words in capitals stand for names
            select string.Join(' ', [.. words[..i], word, .. words[(i + 1)..]]);
        return corrections.FirstOrDefault(correction => Array.Exists(_patterns, pattern => pattern.Match(correction) is not null));
    }

    /// <summary>Examples that begin with the same word as the text, or all if there are none.</summary>
    private string[] ExamplesFor(string text)
    {
        string[] all = [.. sentences.Select(static sentence => sentence.Example)];
        string[] similar = [.. all.Where(example => example.Split(' ')[0] == text.Split(' ')[0])];
        return similar.Length > 0 ? similar : all;
    }
}
