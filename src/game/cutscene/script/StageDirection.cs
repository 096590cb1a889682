using dialog;
using localization;

namespace cutscene;

/// <summary>
/// A stage direction with more than its sentence: a text behind a colon, with its translation below, or nested lines. Nested
/// lines that the step doesn't read play in parallel with it.
/// </summary>
internal sealed class CutsceneLine(ScriptLine line, string text, CutsceneCompiler compiler)
{
    private readonly List<ScriptLine> _nestedLines = [.. line.Lines];
    private bool _hasUnreadText = text != "";

    public int Number => line.Number;

    /// <summary>Reads the text behind the colon, as in <c>~ told: Enam tahun.</c></summary>
    /// <param name="maxLength">Maximum number of letters.</param>
    public BilingualText ReadText(int maxLength)
    {
        _hasUnreadText = false;
        return ReadBilingualText(line with { Text = text }, _nestedLines, maxLength);
    }

    /// <summary>Reads the nested lines as steps, one after the other.</summary>
    public Sequence ReadSteps()
    {
        Sequence steps = compiler.Compile(_nestedLines);
        _nestedLines.Clear();
        return steps;
    }

    /// <summary>
    /// Reads the nested lines as texts with a label, as in <c>banner: Cari Ibu!</c> or <c>far off, Mama: Dingin!</c>
    /// </summary>
    public IReadOnlyList<(string Label, BilingualText Text)> ReadTexts(int maxLength)
    {
        List<(string, BilingualText)> texts = [];
        foreach (ScriptLine nestedLine in _nestedLines)
        {
            (string label, string content) = SplitAtColon(nestedLine.Text);
            if (content == "") compiler.Script.AddFault(nestedLine.Number, "has no text behind a colon");
            else texts.Add((label, ReadBilingualText(nestedLine with { Text = content }, [.. nestedLine.Lines], maxLength)));
        }
        _nestedLines.Clear();
        return texts;
    }

    /// <summary>Reads the nested lines that lead to parts, as in <c>Bu Nina, Olivia -> tempe</c>.</summary>
    public IReadOnlyList<(string Label, GoToPart Link)> ReadLinks()
    {
        const string Arrow = "->";
        ScriptLine[] linkLines = [.. _nestedLines.Where(static line => line.Text.Contains(Arrow))];
        _nestedLines.RemoveAll(linkLines.Contains);
        return [.. linkLines.Select(static line => line.Text.Split(Arrow, StringSplitOptions.TrimEntries) is [var label, var part]
            ? (label, new GoToPart(part) { Line = line.Number })
            : throw new FormatException($"\"{line.Text}\" leads to more than one part"))];
    }

    /// <summary>Returns the nested lines that were not read. Reports a text that was not read.</summary>
    public List<ScriptLine> GetUnreadLines()
    {
        if (_hasUnreadText) compiler.Script.AddFault(Number, $"takes no text, but has \"{text}\" behind the colon");
        return _nestedLines;
    }

    /// <summary>Splits a line at its first colon.</summary>
    public static (string Sentence, string Text) SplitAtColon(string text)
    {
        int colon = $"{text} ".IndexOf(": ", StringComparison.Ordinal); // skips the colon in 17:00
        return colon < 0 ? (text, "") : (text[..colon].Trim(), text[(colon + 1)..].Trim());
    }

    private BilingualText ReadBilingualText(ScriptLine textLine, List<ScriptLine> nestedLines, int maxLength)
    {
        ScriptLine? english = nestedLines.Find(BilingualTextReader.IsEnglish);
        if (english is not null) nestedLines.Remove(english);
        return new BilingualTextReader(compiler.Script).Read(textLine, english, maxLength);
    }
}
