namespace dialog;

/// <summary>Follows each talk on all its ways, and tells authors where she would lose patience or never come.</summary>
internal sealed class TalkCheck(ContentScript script)
{
    private const int MostPages = 3;

    /// <summary>All steps that she can come to, with the most pages that she has read by then since she last chose something.</summary>
    private readonly Dictionary<DialogNode, int> _reached = [];
    private readonly HashSet<DialogNode> _tooLate = [];

    public bool Reaches(DialogNode step) => _reached.ContainsKey(step);

    public void Follow(DialogNode first) => Follow(first, pages: 0, way: []);

    /// <summary>Whether these talks hold the others, or talks that do.</summary>
    public static bool Holds(DialogGraph talks, DialogGraph others, HashSet<DialogGraph>? asked = null) =>
        talks == others || (asked ??= []).Add(talks) && talks.Nodes.OfType<NestNode>().Any(nest => nest.Inner is { } inner && Holds(inner, others, asked));

    private void Follow(DialogNode step, int pages, HashSet<DialogNode> way)
    {
        if (!way.Add(step))
        {
            script.AddFault(step.Line, "leads back to itself without asking her anything: the talk never ends");
            return;
        }
        if (!_reached.TryGetValue(step, out int most) || most < pages)
        {
            _reached[step] = pages;
            GoOn(step, pages + PagesOf(step), way);
        }
        way.Remove(step);
    }

    private void GoOn(DialogNode step, int pages, HashSet<DialogNode> way)
    {
        if (pages > MostPages && _tooLate.Add(step)) script.AddFault(step.Line, $"makes {pages} pages in a row. After {MostPages} she wants to answer something");
        if (step is ChoiceNode question)
        {
            foreach (DialogNode next in question.Choices.SelectMany(static answer => answer.Outputs).Concat(question.Outputs)) Follow(next);
            return;
        }
        IEnumerable<DialogNode> outputs = step is RandomNode choice ? choice.Sayings.SelectMany(static saying => saying.Outputs) : step.Outputs;
        foreach (DialogNode next in outputs) Follow(next, pages, way);
    }

    private static int PagesOf(DialogNode step) => step switch
    {
        TextNode line => line.Texts.Indonesia.Split(TalkSpeech.PageBreak).Length,
        ChoiceNode => 1,
        _ => 0,
    };
}
