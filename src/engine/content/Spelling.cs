namespace engine;

/// <summary>Suggests corrections for misspelled words.</summary>
public static class Spelling
{
    /// <summary>Returns ". Did you mean ...?" with the most similar known word, or an empty text if there is none.</summary>
    public static string Hint(string word, IEnumerable<string> known) =>
        Near(word, known).FirstOrDefault() is { } nearest ? $". Did you mean \"{nearest}\"?" : "";

    /// <summary>Known words that are similar to this one, the most similar first.</summary>
    public static IEnumerable<string> Near(string word, IEnumerable<string> known) =>
        from other in known let distance = Distance(word, other) where distance <= word.Length / 3 + 1 orderby distance select other;

    /// <summary>Levenshtein distance, ignoring case: how many letters must be inserted, removed or replaced.</summary>
    private static int Distance(string from, string to)
    {
        var row = new int[to.Length + 1];
        for (int i = 0; i <= to.Length; i++) row[i] = i;
        for (int i = 0; i < from.Length; i++)
        {
            int before = row[0];
            row[0] = i + 1;
            for (int j = 0; j < to.Length; j++)
            {
                int changed = before + (char.ToLowerInvariant(from[i]) == char.ToLowerInvariant(to[j]) ? 0 : 1);
                before = row[j + 1];
                row[j + 1] = Math.Min(changed, Math.Min(before, row[j]) + 1);
            }
        }
        return row[to.Length];
    }
}
