namespace dialog;

/// <summary>
/// Parses the dialogue files in <c>content/talks</c>, whose README describes the format. Entry point of this folder:
/// <see cref="ScriptLine"/> reads the indentation, <see cref="DialogPart"/> the headings, <see cref="DialogCompiler"/> the lines below
/// them, and <see cref="DialogValidator"/> checks the result.
/// </summary>
public sealed class DialogReader
{
    private readonly DialogGraph _talks;
    private readonly ContentScript _script;
    private readonly DialogCompiler _writer;

    /// <summary>The first node of each part, except everyday dialogues.</summary>
    private readonly Dictionary<string, DialogNode> _begins = [];

    private DialogReader(DialogGraph talks, string talker, DialogCompiler.StepReader readStep, ContentScript script)
    {
        (_talks, _script) = (talks, script);
        _writer = new DialogCompiler(talks, talker, _begins, readStep, script);
    }

    public static void Read(DialogData talks, ContentScript script) =>
        new DialogReader((DialogGraph)talks, talks.Name, DialogStepReader.Read, script).Read();

    /// <summary>Parses parts that make up a separate dialogue. Only one of those whose conditions hold will play.</summary>
    /// <param name="talk">The graph that receives the nodes.</param>
    /// <param name="talker">Name of the person who talks with the player.</param>
    /// <param name="parts">The parts, which have the same heading.</param>
    /// <param name="readStep">Parses the steps between the lines.</param>
    /// <param name="script">The file.</param>
    /// <returns>The writer, which can add further nodes.</returns>
    internal static DialogCompiler Read(
        DialogGraph talk, string talker, IEnumerable<DialogPart> parts, DialogCompiler.StepReader readStep, ContentScript script)
    {
        var reader = new DialogReader(talk, talker, readStep, script);
        reader.Write(parts, talk.Root);
        new DialogValidator(talk, script).Ways(talk.Root, new Dictionary<string, DialogNode>());
        return reader._writer;
    }

    /// <summary>Returns all parts of a file.</summary>
    internal static IEnumerable<DialogPart> ReadParts(ContentScript script)
    {
        List<ScriptLine> lines = ScriptLine.ReadAll(script);
        int next = lines.FindIndex(DialogPart.IsHeading);
        if (next != 0)
        {
            script.AddFault(lines.Count > 0 ? lines[0].Number : 1, "begins without a heading. Write \"== talk\" above the first line");
        }
        while (next >= 0 && next < lines.Count)
        {
            ScriptLine heading = lines[next];
            ScriptLine[] under = [.. lines.Skip(next + 1).TakeWhile(static line => !DialogPart.IsHeading(line))];
            yield return new DialogPart(heading, [.. heading.Lines, .. under], script);
            next += under.Length + 1;
        }
    }

    private void Read()
    {
        IGrouping<string, DialogPart>[] parts = [.. ReadParts(_script).GroupBy(static part => part.Name)];
        foreach (IGrouping<string, DialogPart> part in parts.Where(static part => part.Key != DialogTriggers.Everyday))
        {
            _begins.Add(part.Key, _writer.Add(new DialogNode(), part.First().Line, part.Key)); // all first: each can lead to any other
        }
        var check = new DialogValidator(_talks, _script);
        foreach (IGrouping<string, DialogPart> part in parts)
        {
            check.Turns(part);
            Write(part, part.Key == DialogTriggers.Everyday ? _talks.Root : _begins[part.Key].Outputs);
        }
        check.Ways([.. _talks.Root, .. GiveReasons()], _begins);
    }

    /// <summary>Registers the parts that the game itself can start, and returns their first nodes.</summary>
    private List<DialogNode> GiveReasons()
    {
        List<DialogNode> begins = [];
        foreach ((string heading, DialogNode begin) in _begins)
        {
            if (!DialogTriggers.Includes(heading)) continue;

            begins.Add(begin);
            _script.Attempt(begin.Line, () => DialogTriggers.Add(heading, begin.Outputs, _talks, _script.Names));
        }
        return begins;
    }

    /// <summary>
    /// Converts parts with the same heading, of which one plays. Among parts with equal conditions, it is picked at random.
    /// </summary>
    private void Write(IEnumerable<DialogPart> alike, List<DialogNode> begins)
    {
        foreach (var equals in alike.GroupBy(static part => (part.Conditions, part.PlayType, part.IsInTurn)))
        {
            if (equals.Key.IsInTurn) begins.Add(InTurn(equals));
            else if (equals.Key.PlayType == DialogPlayType.Normal && equals.Skip(1).Any()) begins.Add(OneOf(equals));
            else begins.AddRange(equals.Select(part => Write(part)));
        }
    }

    /// <summary>Links parts that take turns: each leads to the next one, where the following dialogue begins.</summary>
    private DialogNode InTurn(IEnumerable<DialogPart> parts) => parts.Reverse().Aggregate((DialogNode?)null, (next, part) =>
    {
        DialogNode begin = Write(part, next);
        begin.Type = DialogNodeType.SceneSave;
        return begin;
    })!;

    private RandomNode OneOf(IEnumerable<DialogPart> parts)
    {
        var choice = new RandomNode();
        foreach (DialogPart part in parts) choice.Sayings.Add(new RandomNode.Saying { Outputs = { Write(part) } });
        return Begin(choice, parts.First(), "one of");
    }

    private DialogNode Write(DialogPart part, DialogNode? next = null)
    {
        // Saved games contain the id that is made from these words, so it must not depend on other lines.
        string words = $"{part.Conditions}\n{part.Lines.FirstOrDefault()?.Text}";
        DialogNode begin = Begin(new DialogNode { PlayType = part.PlayType }, part, words);
        if (_writer.Write(part.Lines, next, part.Name) is { } first) begin.Outputs.Add(first);
        return begin;
    }

    private T Begin<T>(T node, DialogPart part, string words) where T : DialogNode
    {
        // Parts that stop playing at some time come before those that always can.
        int line = part.PlayType == DialogPlayType.Normal ? part.Line + _script.Lines.Count : part.Line;
        node.Rules.AddRange(part.Rules);
        return _writer.Add(node, line, part.Name, words);
    }
}
