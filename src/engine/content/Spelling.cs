namespace engine;

/// <summary>Suggests corrections for misspelled words.</summary>
public static class Spelling
{
    /// <summary>Returns ". Did you mean ...?" with the most similar known word, or an empty text if there is none.</summary>
    public static string Hint(string word, IEnumerable<string> knownWords) =>
        FindSimilar(word, knownWords).FirstOrDefault() is { } nearest ? $". Did you mean \"{nearest}\"?" : "";

    /// <summary>Known words that are similar to this one, the most similar first.</summary>
    public static IEnumerable<string> FindSimilar(string word, IEnumerable<string> knownWords) =>
        from candidate in knownWords
        let distance = Distance(word, candidate)
        where distance <= word.Length / 3 + 1
        orderby distance
        select candidate;

    /// <summary>Levenshtein distance, ignoring case: how many letters must be inserted, removed or replaced.</summary>
    private static int Distance(string from, string to)
    {
        var row = new int[to.Length + 1];
        for (int i = 0; i <= to.Length; i++) row[i] = i;
        for (int i = 0; i < from.Length; i++)
        {
            int diagonal = row[0];
            row[0] = i + 1;
            for (int j = 0; j < to.Length; j++)
            {
                int replaced = diagonal + (char.ToLowerInvariant(from[i]) == char.ToLowerInvariant(to[j]) ? 0 : 1);
                diagonal = row[j + 1];
                row[j + 1] = Math.Min(replaced, Math.Min(diagonal, row[j]) + 1);
            }
        }
        return row[to.Length];
    }
}
