using rules;

namespace dialog;

/// <summary>A part of a dialogue file: its heading, its conditions, how often it can play, and its lines.</summary>
internal sealed class DialogPart
{
    private const string When = "when ", And = " and ";

    private readonly List<string> _conditions = [];

    public DialogPart(ScriptLine heading, IEnumerable<ScriptLine> followingLines, ContentScript script)
    {
        Name = heading.Text.Trim('=', ' ');
        Line = heading.Number;
        Lines = [.. followingLines.SkipWhile(line => ReadSetting(line, script))];
        if (Lines.Length == 0) script.AddFault(Line, "has no lines");
    }

    public string Name { get; }
    public int Line { get; }
    public List<Rule> Rules { get; } = [];
    public DialogPlayType PlayType { get; private set; }

    /// <summary>Whether the part takes turns with others, one part per dialogue.</summary>
    public bool IsInTurn { get; private set; }
    public ScriptLine[] Lines { get; }

    /// <summary>The conditions as a text, which is equal for parts that can play at the same times.</summary>
    public string Conditions => string.Join(And, _conditions.Order());

    public static bool IsHeading(ScriptLine line) => line.Text.StartsWith("==", StringComparison.Ordinal);

    /// <summary>Parses the conditions of a part or an answer. Returns false if the line isn't a condition.</summary>
    public static bool ReadRules(ScriptLine line, List<Rule> rules, ContentScript script)
    {
        if (!line.Text.StartsWith(When, StringComparison.Ordinal)) return false;

        foreach (string condition in GetConditions(line)) script.Attempt(line.Number, () => rules.Add(script.Names.Get<Rule>(condition)));
        return true;
    }

    private static string[] GetConditions(ScriptLine line) => line.Text[When.Length..].Split(And, StringSplitOptions.TrimEntries);

    /// <summary>Parses a line between the heading and the first line of the dialogue. Returns false if it is that first line.</summary>
    private bool ReadSetting(ScriptLine line, ContentScript script)
    {
        switch (line.Text)
        {
            case "once": PlayType = DialogPlayType.Once; break;
            case "until tomorrow": PlayType = DialogPlayType.UntilNextDay; break;
            case "until she leaves": PlayType = DialogPlayType.UntilSceneRefresh; break;
            case "in turn": IsInTurn = true; break;
            default:
                if (!ReadRules(line, Rules, script)) return false;
                _conditions.AddRange(GetConditions(line));
                break;
        }
        line.RejectLinesBelow(script);
        return true;
    }
}
