namespace dialog;

/// <summary>A line of a dialogue or cutscene file, with the lines that are indented below it.</summary>
internal sealed record ScriptLine(int Number, int Indent, string Text)
{
    private const int Step = 2;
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

    /// <summary>Parses a file, and returns the lines without indentation.</summary>
    public static List<ScriptLine> ReadAll(ContentScript script)
    {
        var file = new ScriptLine(0, -Step, "");
        var open = new Stack<ScriptLine>([file]);
        for (int number = 1; number <= script.Lines.Count; number++)
        {
            string written = script.Lines[number - 1].Split(Comment)[0].Replace("\t", "  ").TrimEnd(), text = written.TrimStart();
            if (text == "") continue;

            var line = new ScriptLine(number, written.Length - text.Length, text);
            while (open.Peek().Indent >= line.Indent) open.Pop();
            ScriptLine above = open.Peek();
            if (line.Indent != above.Indent + Step)
            {
                string advice = $"Write {above.Indent + Step} if it belongs to line {above.Number}, or {Math.Max(above.Indent, 0)} if not";
                script.AddFault(number, $"begins after {line.Indent} spaces. {advice}");
            }
            above.Lines.Add(line);
            open.Push(line);
        }
        return file.Lines;
    }
}
