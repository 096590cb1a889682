using localization;

namespace dialog;

/// <summary>
/// Converts the lines of a part to nodes. Begins with the last line, so that each node can be linked to the next one.
/// </summary>
/// <param name="graph">The graph that receives the nodes.</param>
/// <param name="personName">Name of the person whose dialogues these are.</param>
/// <param name="parts">The first node of each part that others can lead to, by its heading.</param>
/// <param name="readStep">Parses the steps between the lines.</param>
/// <param name="script">The file with the lines. Receives the faults.</param>
internal sealed class DialogCompiler(
    DialogGraph graph,
    string personName,
    IReadOnlyDictionary<string, DialogNode> parts,
    DialogCompiler.StepReader readStep,
    ContentScript script)
{
    private const string Advice = "Begin with a name, as in \"Bu Nina: Makan dulu!\"";

    // Constants of the hash function FNV-1a, whose results are the same on every computer.
    private const uint FnvOffsetBasis = 2166136261, FnvPrime = 16777619;

    private readonly HashSet<int> _ids = [0]; // 0 is the id of a node without one

    /// <exception cref="FormatException">The step doesn't exist, or names unknown content.</exception>
    public delegate DialogNode StepReader(string sentence, ContentNames names);

    /// <summary>
    /// Adds a node to the graph, and returns it. Its id is a hash of its text and of the path to it, or the next free number.
    /// </summary>
    public T Add<T>(T node, int line, string path, string text = "") where T : DialogNode
    {
        uint hash = FnvOffsetBasis;
        foreach (char character in $"{path}\n{text}") hash = (hash ^ character) * FnvPrime;
        while (!_ids.Add((int)hash)) hash++;
        node.Id = (int)hash;
        node.Line = line;
        graph.Nodes.Add(node);
        return node;
    }

    /// <summary>Converts these lines, and returns the first node.</summary>
    /// <param name="lines">Lines of the same indentation, each with those nested in it.</param>
    /// <param name="next">The node that follows the last line, or null if the dialogue ends there.</param>
    /// <param name="path">The heading of the part, and the answers that lead to these lines.</param>
    public DialogNode? Compile(ScriptLine[] lines, DialogNode? next, string path)
    {
        if (lines is not [var line, .. var followingLines]) return next;

        if (line.Text.StartsWith("->", StringComparison.Ordinal)) return FindLinkedNode(line, followingLines);
        if (line.Text.StartsWith('>')) return CompileStep(line, Compile(followingLines, next, path), path);
        if (DialogSpeech.Read(line, script, Advice) is not { } speech) return Compile(followingLines, next, path);

        if (speech.Voice is { } voiceName && speech.IsSpokenBy(personName)) graph.VoiceName = voiceName;
        ScriptLine[] answers = [.. followingLines.TakeWhile(static line => line.Text.StartsWith('*'))];
        next = Compile(followingLines[answers.Length..], next, path);
        return answers.Length == 0 ? CreateLine(speech, speech.Pages, next, path) : CreateQuestion(speech, answers, next, path);
    }

    private DialogNode? FindLinkedNode(ScriptLine line, ScriptLine[] followingLines)
    {
        if (followingLines is [var unreachable, ..])
        {
            script.AddFault(unreachable.Number, $"is never said, since line {line.Number} leads to another part");
        }
        line.RejectLinesBelow(script);
        string part = line.Text[2..].Trim();
        if (parts.TryGetValue(part, out DialogNode? first)) return first;

        script.AddFault(line.Number, $"there is no part \"== {part}\" to go on with");
        return null;
    }

    private DialogNode? CompileStep(ScriptLine line, DialogNode? next, string path)
    {
        line.RejectLinesBelow(script);
        DialogNode? step = null;
        string text = line.Text[1..].Trim();
        script.Attempt(line.Number, () => step = readStep(text, script.Names));
        return step is null ? next : Connect(Add(step, line.Number, path, text), next);
    }

    private TextNode CreateLine(DialogSpeech speech, IEnumerable<BilingualText> pages, DialogNode? next, string path)
    {
        TextNode node = speech.ToNode(personName, pages);
        return Connect(Add(node, speech.Line, path, node.Texts.Indonesia), next);
    }

    /// <summary>
    /// Converts a question. Its last page stays visible with the answers, the pages before it become a node of their own.
    /// </summary>
    private DialogNode CreateQuestion(DialogSpeech speech, ScriptLine[] answers, DialogNode? next, string path)
    {
        if (speech.Voice is not null && !speech.IsSpokenBy(personName))
        {
            script.AddFault(speech.Line, "cannot be a question: a voice has no portrait to show beside the answers");
        }
        ScriptLine? timeoutLine = answers.FirstOrDefault(static line => DialogAnswerReader.GetTimeLimit(line) > 0);
        var question = new ChoiceNode
        {
            Question = speech.Pages[^1],
            IsPlayer = speech.IsPlayer,
            Person = speech.IsSpokenBy(personName) ? null : speech.Person,
            Expression = speech.Face,
            Seconds = timeoutLine is null ? 0 : DialogAnswerReader.GetTimeLimit(timeoutLine),
        };
        Add(question, speech.Line, path, question.Question.Indonesia);
        if (timeoutLine is not null) Connect(question, Compile([.. timeoutLine.Lines], next, $"{path}/..."));
        foreach (ScriptLine line in answers)
        {
            if (line == timeoutLine) continue;
            (ChoiceEntry answer, ScriptLine[] reply) = DialogAnswerReader.Read(line, script);
            question.Choices.Add(answer);
            if (Compile(reply, next, $"{path}/{answer.Texts.Indonesia}") is { } first) answer.Outputs.Add(first);
        }
        DialogAnswerReader.Check(question.Line, question.Choices, script);
        return speech.Pages.Count == 1 ? question : CreateLine(speech, speech.Pages.SkipLast(1), question, path);
    }

    private static T Connect<T>(T node, DialogNode? next) where T : DialogNode
    {
        if (next is not null) node.Outputs.Add(next);
        return node;
    }
}
