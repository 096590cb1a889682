namespace dialog;

/// <summary>
/// Reads the talks of one person, as authors write them in <c>content/talks</c>; the README there tells how. The front
/// door of this folder: <see cref="TalkLine"/> finds out what stands under what, <see cref="TalkPart"/> reads a heading,
/// <see cref="TalkWriter"/> the lines under it, and <see cref="TalkCheck"/> follows the whole as she will.
/// </summary>
public sealed class TalkReader
{
    private readonly DialogGraph _talks;
    private readonly ContentScript _script;
    private readonly TalkWriter _writer;

    /// <summary>The beginnings of all parts but everyday talks.</summary>
    private readonly Dictionary<string, DialogNode> _begins = [];

    private TalkReader(DialogGraph talks, string talker, TalkWriter.StepReader readStep, ContentScript script)
    {
        (_talks, _script) = (talks, script);
        _writer = new TalkWriter(talks, talker, _begins, readStep, script);
    }

    public static void Read(DialogData talks, ContentScript script) =>
        new TalkReader((DialogGraph)talks, talks.Name, TalkSteps.Read, script).Read();

    /// <summary>Reads parts that are a talk of their own: of all that fit, one is said.</summary>
    /// <param name="talk">Where they are added.</param>
    /// <param name="talker">Who talks with her.</param>
    /// <param name="parts">What stands under one heading.</param>
    /// <param name="readStep">Knows what can happen between the lines.</param>
    /// <param name="script">The file.</param>
    /// <returns>Who can add more steps to it.</returns>
    internal static TalkWriter Read(
        DialogGraph talk, string talker, IEnumerable<TalkPart> parts, TalkWriter.StepReader readStep, ContentScript script)
    {
        var reader = new TalkReader(talk, talker, readStep, script);
        reader.Write(parts, talk.Root);
        new TalkCheck(talk, script).Ways(talk.Root, new Dictionary<string, DialogNode>());
        return reader._writer;
    }

    /// <summary>All headings of a file, with what stands under them.</summary>
    internal static IEnumerable<TalkPart> ReadParts(ContentScript script)
    {
        List<TalkLine> lines = TalkLine.ReadAll(script);
        int next = lines.FindIndex(TalkPart.IsHeading);
        if (next != 0)
        {
            script.AddFault(lines.Count > 0 ? lines[0].Number : 1, "begins without a heading. Write \"== talk\" above the first line");
        }
        while (next >= 0 && next < lines.Count)
        {
            TalkLine heading = lines[next];
            TalkLine[] under = [.. lines.Skip(next + 1).TakeWhile(static line => !TalkPart.IsHeading(line))];
            yield return new TalkPart(heading, [.. heading.Lines, .. under], script);
            next += under.Length + 1;
        }
    }

    private void Read()
    {
        IGrouping<string, TalkPart>[] parts = [.. ReadParts(_script).GroupBy(static part => part.Name)];
        foreach (IGrouping<string, TalkPart> part in parts.Where(static part => part.Key != TalkReasons.Everyday))
        {
            _begins.Add(part.Key, _writer.Add(new DialogNode(), part.First().Line, part.Key)); // all first: each can lead to any other
        }
        var check = new TalkCheck(_talks, _script);
        foreach (IGrouping<string, TalkPart> part in parts)
        {
            check.Turns(part);
            Write(part, part.Key == TalkReasons.Everyday ? _talks.Root : _begins[part.Key].Outputs);
        }
        check.Ways([.. _talks.Root, .. GiveReasons()], _begins);
    }

    /// <summary>Lets the game begin what it can, and answers with that.</summary>
    private List<DialogNode> GiveReasons()
    {
        List<DialogNode> begins = [];
        foreach ((string heading, DialogNode begin) in _begins)
        {
            if (!TalkReasons.Includes(heading)) continue;

            begins.Add(begin);
            _script.Attempt(begin.Line, () => TalkReasons.Add(heading, begin.Outputs, _talks, _script.Names));
        }
        return begins;
    }

    /// <summary>Of parts with the same heading, one is said. Where several could be, chance decides.</summary>
    private void Write(IEnumerable<TalkPart> alike, List<DialogNode> begins)
    {
        foreach (var equals in alike.GroupBy(static part => (part.Conditions, part.PlayType, part.IsInTurn)))
        {
            if (equals.Key.IsInTurn) begins.Add(InTurn(equals));
            else if (equals.Key.PlayType == DialogPlayType.Normal && equals.Skip(1).Any()) begins.Add(OneOf(equals));
            else begins.AddRange(equals.Select(part => Write(part)));
        }
    }

    /// <summary>Each leads to the next one, where the following talk will begin.</summary>
    private DialogNode InTurn(IEnumerable<TalkPart> parts) => parts.Reverse().Aggregate((DialogNode?)null, (next, part) =>
    {
        DialogNode begin = Write(part, next);
        begin.Type = DialogNodeType.SceneSave;
        return begin;
    })!;

    private RandomNode OneOf(IEnumerable<TalkPart> parts)
    {
        var choice = new RandomNode();
        foreach (TalkPart part in parts) choice.Sayings.Add(new RandomNode.Saying { Outputs = { Write(part) } });
        return Begin(choice, parts.First(), "one of");
    }

    private DialogNode Write(TalkPart part, DialogNode? next = null)
    {
        // Saved games know what has been said by this id: it is not to change with what stands above.
        string words = $"{part.Conditions}\n{part.Lines.FirstOrDefault()?.Text}";
        DialogNode begin = Begin(new DialogNode { PlayType = part.PlayType }, part, words);
        if (_writer.Write(part.Lines, next, part.Name) is { } first) begin.Outputs.Add(first);
        return begin;
    }

    private T Begin<T>(T node, TalkPart part, string words) where T : DialogNode
    {
        // What is not said for ever has its turn before what is.
        int line = part.PlayType == DialogPlayType.Normal ? part.Line + _script.Lines.Count : part.Line;
        node.Rules.AddRange(part.Rules);
        return _writer.Add(node, line, part.Name, words);
    }
}
