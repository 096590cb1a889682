namespace dialog;

/// <summary>
/// Parses the dialogue files in <c>content/talks</c>, whose README describes the format. Entry point of this folder:
/// <see cref="ScriptLine"/> reads the indentation, <see cref="DialogPart"/> the headings, <see cref="DialogCompiler"/> the lines below
/// them, and <see cref="DialogValidator"/> checks the result.
/// </summary>
public sealed class DialogReader
{
    private readonly DialogGraph _graph;
    private readonly ContentScript _script;
    private readonly DialogCompiler _compiler;

    /// <summary>The first node of each part, except everyday dialogues.</summary>
    private readonly Dictionary<string, DialogNode> _firstNodes = [];

    private DialogReader(DialogGraph graph, string personName, DialogCompiler.StepReader readStep, ContentScript script)
    {
        _graph = graph;
        _script = script;
        _compiler = new DialogCompiler(graph, personName, _firstNodes, readStep, script);
    }

    public static void Read(DialogData dialog, ContentScript script) =>
        new DialogReader((DialogGraph)dialog, dialog.Name, DialogStepReader.Read, script).Read();

    /// <summary>Parses parts that make up a separate dialogue. Only one of those whose conditions hold will play.</summary>
    /// <param name="graph">The graph that receives the nodes.</param>
    /// <param name="personName">Name of the person who talks with the player.</param>
    /// <param name="parts">The parts, which have the same heading.</param>
    /// <param name="readStep">Parses the steps between the lines.</param>
    /// <param name="script">The file with the parts. Receives the faults.</param>
    /// <returns>The compiler, which can add further nodes.</returns>
    internal static DialogCompiler Read(
        DialogGraph graph, string personName, IEnumerable<DialogPart> parts, DialogCompiler.StepReader readStep, ContentScript script)
    {
        var reader = new DialogReader(graph, personName, readStep, script);
        reader.CompileParts(parts, graph.Root);
        new DialogValidator(graph, script).CheckPaths(graph.Root, new Dictionary<string, DialogNode>());
        return reader._compiler;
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
            ScriptLine[] followingLines = [.. lines.Skip(next + 1).TakeWhile(static line => !DialogPart.IsHeading(line))];
            yield return new DialogPart(heading, [.. heading.Lines, .. followingLines], script);
            next += followingLines.Length + 1;
        }
    }

    private void Read()
    {
        IGrouping<string, DialogPart>[] partsByHeading = [.. ReadParts(_script).GroupBy(static part => part.Name)];
        foreach (IGrouping<string, DialogPart> parts in partsByHeading.Where(static parts => parts.Key != DialogTriggers.Everyday))
        {
            // Added before any lines are compiled, since each part can lead to any other.
            _firstNodes.Add(parts.Key, _compiler.Add(new DialogNode(), parts.First().Line, parts.Key));
        }
        var validator = new DialogValidator(_graph, _script);
        foreach (IGrouping<string, DialogPart> parts in partsByHeading)
        {
            validator.CheckRotation(parts);
            CompileParts(parts, parts.Key == DialogTriggers.Everyday ? _graph.Root : _firstNodes[parts.Key].Outputs);
        }
        validator.CheckPaths([.. _graph.Root, .. RegisterTriggers()], _firstNodes);
    }

    /// <summary>Registers the parts that the game itself can start, and returns their first nodes.</summary>
    private List<DialogNode> RegisterTriggers()
    {
        List<DialogNode> firstNodes = [];
        foreach ((string heading, DialogNode firstNode) in _firstNodes)
        {
            if (!DialogTriggers.Includes(heading)) continue;

            firstNodes.Add(firstNode);
            _script.Attempt(firstNode.Line, () => DialogTriggers.Add(heading, firstNode.Outputs, _graph, _script.Names));
        }
        return firstNodes;
    }

    /// <summary>
    /// Converts parts with the same heading, of which one plays. Among parts with equal conditions, it is picked at random.
    /// </summary>
    private void CompileParts(IEnumerable<DialogPart> parts, List<DialogNode> firstNodes)
    {
        foreach (var group in parts.GroupBy(static part => (part.Conditions, part.PlayType, part.IsInTurn)))
        {
            if (group.Key.IsInTurn) firstNodes.Add(CreateRotation(group));
            else if (group.Key.PlayType == DialogPlayType.Normal && group.Skip(1).Any()) firstNodes.Add(CreateRandomNode(group));
            else firstNodes.AddRange(group.Select(part => CompilePart(part)));
        }
    }

    /// <summary>Links parts that take turns: each leads to the next one, where the following dialogue begins.</summary>
    private DialogNode CreateRotation(IEnumerable<DialogPart> parts) => parts.Reverse().Aggregate((DialogNode?)null, (next, part) =>
    {
        DialogNode firstNode = CompilePart(part, next);
        firstNode.Type = DialogNodeType.SceneSave;
        return firstNode;
    })!;

    private RandomNode CreateRandomNode(IEnumerable<DialogPart> parts)
    {
        var choice = new RandomNode();
        foreach (DialogPart part in parts) choice.Sayings.Add(new RandomNode.Saying { Outputs = { CompilePart(part) } });
        return AddFirstNode(choice, parts.First(), "one of");
    }

    /// <summary>Converts a part, and returns its first node. The part leads to the next one, if any.</summary>
    private DialogNode CompilePart(DialogPart part, DialogNode? next = null)
    {
        // Saved games contain the id that is made from this text, so it must not depend on other lines.
        string text = $"{part.Conditions}\n{part.Lines.FirstOrDefault()?.Text}";
        DialogNode firstNode = AddFirstNode(new DialogNode { PlayType = part.PlayType }, part, text);
        if (_compiler.Compile(part.Lines, next, part.Name) is { } first) firstNode.Outputs.Add(first);
        return firstNode;
    }

    private T AddFirstNode<T>(T node, DialogPart part, string text) where T : DialogNode
    {
        node.Rules.AddRange(part.Rules);
        return _compiler.Add(node, part.Line, part.Name, text);
    }
}
