namespace rules;

/// <summary>
/// How authors write something down, such as a condition, and what it means. Each sentence is known by an example of it,
/// in which a number stands for any number and a word in capitals for any name. The first that fits is taken.
/// </summary>
public sealed class Sentences<T>(string what, params (string Example, Func<Said, T> Read)[] sentences)
{
    private readonly Sentence[] _patterns = [.. sentences.Select(static sentence => new Sentence(sentence.Example))];

    /// <exception cref="FormatException">It cannot be written like this, or speaks of something that there is not.</exception>
    public T Read(string text, ContentNames names)
    {
        for (int i = 0; i < sentences.Length; i++)
        {
            if (_patterns[i].Match(text) is { Success: true } match) return sentences[i].Read(new Said(match.Groups, names));
        }
        throw new FormatException($"\"{text}\" is no {what}. " + (Mend(text) is { } meant
            ? $"Did you mean \"{meant}\"?"
            : $"Write it like one of these: {string.Join("; ", ExamplesFor(text))}"));
    }

    /// <summary>The same with one word spelt otherwise, if it can be written like that.</summary>
    private string? Mend(string text)
    {
        string[] words = text.Split(' ');
        string[] known = [.. sentences.SelectMany(static sentence => sentence.Example.Split(' ')).Distinct()];
        IEnumerable<string> others =
            from i in Enumerable.Range(0, words.Length)
            where !known.Contains(words[i])
            from word in Spelling.Near(words[i], known)
            where !word.Any(char.IsUpper) // those stand for names
            select string.Join(' ', [.. words[..i], word, .. words[(i + 1)..]]);
        return others.FirstOrDefault(other => Array.Exists(_patterns, pattern => pattern.Match(other) is { Success: true }));
    }

    /// <summary>Those that begin with the same word, or else all.</summary>
    private string[] ExamplesFor(string text)
    {
        string[] all = [.. sentences.Select(static sentence => sentence.Example)];
        string[] similar = [.. all.Where(example => example.Split(' ')[0] == text.Split(' ')[0])];
        return similar.Length > 0 ? similar : all;
    }
}
