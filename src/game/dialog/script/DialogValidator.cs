namespace dialog;

/// <summary>
/// Checks dialogues by following all their paths. Reports endless loops, parts that never play, and too many pages without a
/// question.
/// </summary>
internal sealed class DialogValidator(DialogGraph talks, ContentScript script)
{
    private const int MostPages = 3;

    /// <summary>All nodes that can play, with the highest number of pages since the player's last answer.</summary>
    private readonly Dictionary<DialogNode, int> _reached = [];
    private readonly HashSet<DialogNode> _tooLate = [];

    /// <summary>Reports parts that can't take turns, among parts with the same heading.</summary>
    public void Turns(IGrouping<string, DialogPart> alike)
    {
        DialogPart[] byChance = [.. alike.Where(static part => !part.IsInTurn && part.PlayType == DialogPlayType.Normal)];
        foreach (DialogPart part in alike.Where(static part => part.IsInTurn))
        {
            if (alike.Key != DialogTriggers.Everyday) script.AddFault(part.Line, "cannot come in turn. Only parts called \"talk\" can");
            if (byChance.FirstOrDefault(other => other.Conditions == part.Conditions) is not { } other) continue;

            string advice = "Give one of them other conditions, or it is never said";
            script.AddFault(part.Line, $"comes in turn, but line {other.Line} at random. {advice}");
        }
    }

    /// <summary>Follows all paths.</summary>
    /// <param name="begins">The nodes with which a dialogue can begin.</param>
    /// <param name="parts">The first node of each part, by its heading.</param>
    public void Ways(IEnumerable<DialogNode> begins, IReadOnlyDictionary<string, DialogNode> parts)
    {
        foreach (DialogNode begin in begins) Follow(begin);
        foreach ((string heading, DialogNode begin) in parts)
        {
            if (_reached.ContainsKey(begin)) continue;

            string known = $"Headings that the game knows: {DialogTriggers.Known}";
            script.AddFault(begin.Line, $"is never said: nothing leads to it with \"-> {heading}\". {known}");
        }
        foreach (NestNode nest in talks.Nodes.OfType<NestNode>()) script.Afterwards(() => CheckEnd(nest));
    }

    private void Follow(DialogNode begin) => Follow(begin, pages: 0, way: []);

    private void Follow(DialogNode step, int pages, HashSet<DialogNode> way)
    {
        if (step.Type == DialogNodeType.SceneSave) pages = 0; // the next dialogue begins here
        if (!way.Add(step))
        {
            script.AddFault(step.Line, "leads back to itself without a question, so the dialogue never ends");
            return;
        }
        if (!_reached.TryGetValue(step, out int most) || most < pages)
        {
            _reached[step] = pages;
            Continue(step, pages + PagesOf(step), way);
        }
        way.Remove(step);
    }

    private void Continue(DialogNode step, int pages, HashSet<DialogNode> way)
    {
        if (pages > MostPages && _tooLate.Add(step))
        {
            script.AddFault(step.Line, $"makes {pages} pages in a row. After {MostPages}, there must be a question");
        }
        if (step is ChoiceNode question)
        {
            foreach (DialogNode next in question.Choices.SelectMany(static answer => answer.Outputs).Concat(question.Outputs)) Follow(next);
            return;
        }
        IEnumerable<DialogNode> outputs = step is RandomNode choice
            ? choice.Sayings.SelectMany(static saying => saying.Outputs)
            : step.Outputs;
        foreach (DialogNode next in outputs) Follow(next, pages, way);
    }

    private void CheckEnd(NestNode nest)
    {
        if (Holds(nest.Inner, [])) script.AddFault(nest.Line, "leads back to this file, so the dialogue never ends");
    }

    private static int PagesOf(DialogNode step) => step switch
    {
        TextNode line => line.Texts.Indonesia.Split(DialogSpeech.PageBreak).Length,
        ChoiceNode => 1,
        _ => 0,
    };

    /// <summary>Whether the other dialogues contain these ones, directly or through further ones.</summary>
    private bool Holds(DialogGraph others, HashSet<DialogGraph> asked) =>
        others == talks || asked.Add(others) && others.Nodes.OfType<NestNode>().Any(nest => Holds(nest.Inner, asked));
}
