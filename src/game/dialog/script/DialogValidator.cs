namespace dialog;

/// <summary>
/// Checks dialogues by following all their paths. Reports endless loops, parts that never play, and too many pages without a
/// question.
/// </summary>
internal sealed class DialogValidator(DialogGraph graph, ContentScript script)
{
    private const int MaxPages = 3;

    /// <summary>All nodes that can play, with the highest number of pages since the player's last answer.</summary>
    private readonly Dictionary<DialogNode, int> _reached = [];
    private readonly HashSet<DialogNode> _reported = [];

    /// <summary>Reports parts that can't take turns, among parts with the same heading.</summary>
    public void CheckRotation(IGrouping<string, DialogPart> parts)
    {
        DialogPart[] randomParts = [.. parts.Where(static part => !part.IsInTurn && part.PlayType == DialogPlayType.Normal)];
        foreach (DialogPart part in parts.Where(static part => part.IsInTurn))
        {
            if (parts.Key != DialogTriggers.Everyday) script.AddFault(part.Line, "cannot come in turn. Only parts called \"talk\" can");
            if (randomParts.FirstOrDefault(other => other.Conditions == part.Conditions) is not { } other) continue;

            string advice = "Give one of them other conditions, or it is never said";
            script.AddFault(part.Line, $"comes in turn, but line {other.Line} at random. {advice}");
        }
    }

    /// <summary>Follows all paths.</summary>
    /// <param name="firstNodes">The nodes with which a dialogue can begin.</param>
    /// <param name="parts">The first node of each part, by its heading.</param>
    public void CheckPaths(IEnumerable<DialogNode> firstNodes, IReadOnlyDictionary<string, DialogNode> parts)
    {
        foreach (DialogNode firstNode in firstNodes) Follow(firstNode);
        foreach ((string heading, DialogNode firstNode) in parts)
        {
            if (_reached.ContainsKey(firstNode)) continue;

            string knownHeadings = $"Headings that the game knows: {DialogTriggers.KnownHeadings}";
            script.AddFault(firstNode.Line, $"is never said: nothing leads to it with \"-> {heading}\". {knownHeadings}");
        }
        foreach (NestNode nest in graph.Nodes.OfType<NestNode>()) script.DeferCheck(() => CheckEnd(nest));
    }

    private void Follow(DialogNode firstNode) => Follow(firstNode, pages: 0, path: []);

    private void Follow(DialogNode step, int pages, HashSet<DialogNode> path)
    {
        if (step.Type == DialogNodeType.SceneSave) pages = 0; // the next dialogue begins here
        if (!path.Add(step))
        {
            script.AddFault(step.Line, "leads back to itself without a question, so the dialogue never ends");
            return;
        }
        if (!_reached.TryGetValue(step, out int knownPages) || knownPages < pages)
        {
            _reached[step] = pages;
            Continue(step, pages + CountPages(step), path);
        }
        path.Remove(step);
    }

    private void Continue(DialogNode step, int pages, HashSet<DialogNode> path)
    {
        if (pages > MaxPages && _reported.Add(step))
        {
            script.AddFault(step.Line, $"makes {pages} pages in a row. After {MaxPages}, there must be a question");
        }
        if (step is ChoiceNode question)
        {
            foreach (DialogNode next in question.Choices.SelectMany(static answer => answer.Outputs).Concat(question.Outputs)) Follow(next);
            return;
        }
        IEnumerable<DialogNode> outputs = step is RandomNode choice
            ? choice.Sayings.SelectMany(static saying => saying.Outputs)
            : step.Outputs;
        foreach (DialogNode next in outputs) Follow(next, pages, path);
    }

    private void CheckEnd(NestNode nest)
    {
        if (Contains(nest.Inner, [])) script.AddFault(nest.Line, "leads back to this file, so the dialogue never ends");
    }

    private static int CountPages(DialogNode step) => step switch
    {
        TextNode line => line.Texts.Indonesia.Split(DialogSpeech.PageBreak).Length,
        ChoiceNode => 1,
        _ => 0,
    };

    /// <summary>Whether the other dialogues contain these ones, directly or through further ones.</summary>
    private bool Contains(DialogGraph others, HashSet<DialogGraph> visited) =>
        others == graph || visited.Add(others) && others.Nodes.OfType<NestNode>().Any(nest => Contains(nest.Inner, visited));
}
