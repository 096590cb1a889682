using dialog;
using localization;

namespace cutscene;

/// <summary>
/// A stage direction, for steps that take more than its sentence: words behind a colon, with their English below, or lines
/// that stand under it. What a step does not read here happens together with it.
/// </summary>
internal sealed class SceneLine(TalkLine line, string words, SceneWriter writer)
{
    private readonly List<TalkLine> _under = [.. line.Lines];
    private bool _hasWords = words != "";

    public int Number => line.Number;

    /// <summary>What follows the colon, as in <c>~ told: Enam tahun.</c></summary>
    /// <param name="room">How many letters she can read at once there.</param>
    public Wording ReadWords(int room)
    {
        _hasWords = false;
        return ReadWording(line with { Text = words }, _under, room);
    }

    /// <summary>All that happens under it, one after the other.</summary>
    public Sequence ReadSteps()
    {
        Sequence steps = writer.Write(_under);
        _under.Clear();
        return steps;
    }

    /// <summary>
    /// All texts under it, each with what stands before its colon, as in <c>banner: Cari Ibu!</c> or <c>far off, Mama: Dingin!</c>
    /// </summary>
    public IReadOnlyList<(string Label, Wording Words)> ReadTexts(int room)
    {
        List<(string, Wording)> texts = [];
        foreach (TalkLine text in _under)
        {
            (string label, string said) = Divide(text.Text);
            if (said == "") writer.Script.AddFault(text.Number, "has no words behind a colon");
            else texts.Add((label, ReadWording(text with { Text = said }, [.. text.Lines], room)));
        }
        _under.Clear();
        return texts;
    }

    /// <summary>All ways under it, each with who leads there: <c>Bu Nina, Olivia -> tempe</c>.</summary>
    public IReadOnlyList<(string Who, GoOnWith Way)> ReadWays()
    {
        const string Way = "->";
        TalkLine[] ways = [.. _under.Where(static line => line.Text.Contains(Way))];
        _under.RemoveAll(ways.Contains);
        return [.. ways.Select(static line => line.Text.Split(Way, StringSplitOptions.TrimEntries) is [var who, var part]
            ? (who, new GoOnWith(part) { Line = line.Number })
            : throw new FormatException($"\"{line.Text}\" leads to more than one part"))];
    }

    /// <summary>What nobody has read.</summary>
    public List<TalkLine> End()
    {
        if (_hasWords) writer.Script.AddFault(Number, $"nobody says \"{words}\" here");
        return _under;
    }

    /// <summary>What stands before the first colon, and behind it.</summary>
    public static (string Sentence, string Words) Divide(string text)
    {
        int colon = $"{text} ".IndexOf(": ", StringComparison.Ordinal); // none that stands in a time
        return colon < 0 ? (text, "") : (text[..colon].Trim(), text[(colon + 1)..].Trim());
    }

    private Wording ReadWording(TalkLine said, List<TalkLine> under, int room)
    {
        TalkLine? english = under.Find(WordingReader.IsEnglish);
        if (english is not null) under.Remove(english);
        return new WordingReader(writer.Script).Read(said, english, room);
    }
}
