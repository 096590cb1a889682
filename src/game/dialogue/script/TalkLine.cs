namespace dialog;

/// <summary>A line of a talk file, with the lines that stand indented under it.</summary>
internal sealed record TalkLine(int Number, int Indent, string Text)
{
    private const int Step = 2;
    private const string Comment = "//";

    /// <summary>What belongs to it.</summary>
    public List<TalkLine> Lines { get; } = [];

    /// <summary>All that stands under it, however deep, from top to bottom.</summary>
    public IEnumerable<TalkLine> All => Lines.SelectMany(static line => line.All.Prepend(line));

    /// <summary>The same line with only these under it.</summary>
    public TalkLine With(IEnumerable<TalkLine> lines)
    {
        var line = new TalkLine(Number, Indent, Text);
        line.Lines.AddRange(lines);
        return line;
    }

    /// <summary>The lines that stand at the very left.</summary>
    public static List<TalkLine> ReadAll(ContentScript script)
    {
        var file = new TalkLine(0, -Step, "");
        var open = new Stack<TalkLine>([file]);
        for (int number = 1; number <= script.Lines.Count; number++)
        {
            string written = script.Lines[number - 1].Split(Comment)[0].Replace("\t", "  ").TrimEnd(), text = written.TrimStart();
            if (text == "") continue;

            var line = new TalkLine(number, written.Length - text.Length, text);
            while (open.Peek().Indent >= line.Indent) open.Pop();
            TalkLine above = open.Peek();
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
