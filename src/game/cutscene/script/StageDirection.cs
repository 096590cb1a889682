using dialog;
using localization;

namespace cutscene;

/// <summary>
/// What a stage direction has besides its sentence: a text behind a colon, with its translation below, or nested lines. A step reads
/// what it needs. The nested lines that it doesn't read play in parallel with it.
/// </summary>
/// <param name="line">The stage direction.</param>
/// <param name="text">The text behind the colon, or empty if there is none.</param>
/// <param name="compiler">Converts the nested lines to steps.</param>
internal sealed class StageDirection(ScriptLine line, string text, CutsceneCompiler compiler)
{
    private readonly List<ScriptLine> _unreadLines = [.. line.Lines];
    private bool _hasUnreadText = text != "";

    private ContentScript Script => compiler.Script;

    /// <summary>Reads the text behind the colon, as in <c>~ told: Enam tahun.</c></summary>
    /// <param name="maxLength">Maximum number of letters.</param>
    public BilingualText ReadText(int maxLength)
    {
        _hasUnreadText = false;
        ScriptLine? english = _unreadLines.Find(BilingualTextReader.IsEnglish);
        if (english is not null)
        {
            _unreadLines.Remove(english);
            english.RejectLinesBelow(Script);
        }
        return new BilingualTextReader(Script).Read(line with { Text = text }, english, maxLength);
    }

    /// <summary>Reads the nested lines as steps, one after the other.</summary>
    public Sequence ReadSteps()
    {
        Sequence steps = compiler.Compile(_unreadLines);
        _unreadLines.Clear();
        return steps;
    }

    /// <summary>
    /// Reads the nested lines as texts with a label, as in <c>banner: Cari Ibu!</c> or <c>far off, Mama: Dingin!</c>
    /// </summary>
    public IReadOnlyList<(string Label, BilingualText Text)> ReadTexts(int maxLength)
    {
        List<(string, BilingualText)> texts = [];
        foreach (ScriptLine textLine in _unreadLines)
        {
            (string label, string content) = SplitAtColon(textLine.Text);
            if (content == "")
            {
                Script.AddFault(textLine.Number, "has no text behind a colon");
                continue;
            }
            ScriptLine? english = textLine.Lines.Find(BilingualTextReader.IsEnglish);
            textLine.RejectLinesBelow(Script, translation: english);
            texts.Add((label, new BilingualTextReader(Script).Read(textLine with { Text = content }, english, maxLength)));
        }
        _unreadLines.Clear();
        return texts;
    }

    /// <summary>Reads the nested lines that lead to parts, as in <c>Bu Nina, Olivia -> tempe</c>.</summary>
    public IReadOnlyList<(string Label, GoToPart Link)> ReadLinks()
    {
        const string Arrow = "->";
        List<(string, GoToPart)> links = [];
        foreach (ScriptLine linkLine in _unreadLines.FindAll(static line => line.Text.Contains(Arrow)))
        {
            _unreadLines.Remove(linkLine);
            linkLine.RejectLinesBelow(Script);
            if (linkLine.Text.Split(Arrow, StringSplitOptions.TrimEntries) is [var label, var part])
            {
                links.Add((label, new GoToPart(part) { Line = linkLine.Number }));
            }
            else Script.AddFault(linkLine.Number, "leads to more than one part");
        }
        return links;
    }

    /// <summary>
    /// Call when the step has read what it needs. Reports a text that it hasn't read, and returns the nested lines that it hasn't read.
    /// </summary>
    public IReadOnlyList<ScriptLine> FinishReading()
    {
        if (_hasUnreadText) Script.AddFault(line.Number, $"takes no text, but has \"{text}\" behind the colon");
        return _unreadLines;
    }

    /// <summary>Splits a line at its first colon that ends a word, not at that of 17:00.</summary>
    public static (string Sentence, string Text) SplitAtColon(string text)
    {
        int colon = $"{text} ".IndexOf(": ", StringComparison.Ordinal); // the added blank also finds a colon at the end of the line
        return colon < 0 ? (text, "") : (text[..colon].Trim(), text[(colon + 1)..].Trim());
    }
}
