using dialog;
using localization;

namespace cutscene;

/// <summary>
/// A stage direction with more than its sentence: a text behind a colon, with its translation below, or nested lines. Nested
/// lines that the step doesn't read play in parallel with it.
/// </summary>
internal sealed class CutsceneLine(ScriptLine line, string words, CutsceneCompiler writer)
{
    private readonly List<ScriptLine> _under = [.. line.Lines];
    private bool _hasWords = words != "";

    public int Number => line.Number;

    /// <summary>Reads the text behind the colon, as in <c>~ told: Enam tahun.</c></summary>
    /// <param name="room">Most letters that fit.</param>
    public BilingualText ReadWords(int room)
    {
        _hasWords = false;
        return ReadBilingualText(line with { Text = words }, _under, room);
    }

    /// <summary>Reads the nested lines as steps, one after the other.</summary>
    public Sequence ReadSteps()
    {
        Sequence steps = writer.Write(_under);
        _under.Clear();
        return steps;
    }

    /// <summary>
    /// Reads the nested lines as texts with a label, as in <c>banner: Cari Ibu!</c> or <c>far off, Mama: Dingin!</c>
    /// </summary>
    public IReadOnlyList<(string Label, BilingualText Words)> ReadTexts(int room)
    {
        List<(string, BilingualText)> texts = [];
        foreach (ScriptLine text in _under)
        {
            (string label, string said) = Divide(text.Text);
            if (said == "") writer.Script.AddFault(text.Number, "has no text behind a colon");
            else texts.Add((label, ReadBilingualText(text with { Text = said }, [.. text.Lines], room)));
        }
        _under.Clear();
        return texts;
    }

    /// <summary>Reads the nested lines that lead to parts, as in <c>Bu Nina, Olivia -> tempe</c>.</summary>
    public IReadOnlyList<(string Who, GoOnWith Way)> ReadWays()
    {
        const string Way = "->";
        ScriptLine[] ways = [.. _under.Where(static line => line.Text.Contains(Way))];
        _under.RemoveAll(ways.Contains);
        return [.. ways.Select(static line => line.Text.Split(Way, StringSplitOptions.TrimEntries) is [var who, var part]
            ? (who, new GoOnWith(part) { Line = line.Number })
            : throw new FormatException($"\"{line.Text}\" leads to more than one part"))];
    }

    /// <summary>Returns the nested lines that were not read. Reports a text that was not read.</summary>
    public List<ScriptLine> End()
    {
        if (_hasWords) writer.Script.AddFault(Number, $"takes no text, but has \"{words}\" behind the colon");
        return _under;
    }

    /// <summary>Splits a line at its first colon.</summary>
    public static (string Sentence, string Words) Divide(string text)
    {
        int colon = $"{text} ".IndexOf(": ", StringComparison.Ordinal); // skips the colon in 17:00
        return colon < 0 ? (text, "") : (text[..colon].Trim(), text[(colon + 1)..].Trim());
    }

    private BilingualText ReadBilingualText(ScriptLine said, List<ScriptLine> under, int room)
    {
        ScriptLine? english = under.Find(BilingualTextReader.IsEnglish);
        if (english is not null) under.Remove(english);
        return new BilingualTextReader(writer.Script).Read(said, english, room);
    }
}
