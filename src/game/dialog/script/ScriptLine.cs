namespace dialog;

/// <summary>A line of a dialogue or cutscene file, with the lines that are indented below it.</summary>
internal sealed record ScriptLine(int Number, int Indent, string Text)
{
    private const int IndentStep = 2;
    private const string Comment = "//";

    /// <summary>The lines directly below, indented by one step.</summary>
    public List<ScriptLine> Lines { get; } = [];

    /// <summary>All lines below, at any depth, from top to bottom.</summary>
    public IEnumerable<ScriptLine> All => Lines.SelectMany(static line => line.All.Prepend(line));

    /// <summary>Returns a copy of this line with other lines below it.</summary>
    public ScriptLine With(IEnumerable<ScriptLine> lines)
    {
        var line = new ScriptLine(Number, Indent, Text);
        line.Lines.AddRange(lines);
        return line;
    }

    /// <summary>Reports the lines below this one as faults, since they would never play.</summary>
    /// <param name="script">The file with the lines. Receives the faults.</param>
    /// <param name="translation">The only line that may be there, or null if none may.</param>
    public void RejectLinesBelow(ContentScript script, ScriptLine? translation = null)
    {
        foreach (ScriptLine line in Lines)
        {
            if (line == translation) line.RejectLinesBelow(script);
            else script.AddFault(line.Number, $"is indented too far: it cannot belong to line {Number}");
        }
    }

    /// <summary>Parses a file, and returns the lines without indentation.</summary>
    public static List<ScriptLine> ReadAll(ContentScript script)
    {
        var file = new ScriptLine(0, -IndentStep, "");
        var parents = new Stack<ScriptLine>([file]);
        for (int number = 1; number <= script.Lines.Count; number++)
        {
            string indentedText = script.Lines[number - 1].Split(Comment)[0].Replace("\t", "  ").TrimEnd();
            string text = indentedText.TrimStart();
            if (text == "") continue;

            var line = new ScriptLine(number, indentedText.Length - text.Length, text);
            while (parents.Peek().Indent >= line.Indent) parents.Pop();
            ScriptLine parent = parents.Peek();
            if (line.Indent != parent.Indent + IndentStep)
            {
                int inside = parent.Indent + IndentStep, outside = Math.Max(parent.Indent, 0);
                string advice = $"Write {inside} if it belongs to line {parent.Number}, or {outside} if not";
                script.AddFault(number, $"begins after {line.Indent} spaces. {advice}");
            }
            parent.Lines.Add(line);
            parents.Push(line);
        }
        return file.Lines;
    }
}
