using localization;

namespace dialog;

/// <summary>
/// Converts the lines of a part to nodes. Begins with the last line, so that each node can be linked to the next one.
/// </summary>
/// <param name="talks">The graph that receives the nodes.</param>
/// <param name="talker">Name of the person whose dialogues these are.</param>
/// <param name="parts">The first node of each part that others can lead to, by its heading.</param>
/// <param name="readStep">Parses the steps between the lines.</param>
/// <param name="script">The file.</param>
internal sealed class DialogCompiler(
    DialogGraph talks,
    string talker,
    IReadOnlyDictionary<string, DialogNode> parts,
    DialogCompiler.StepReader readStep,
    ContentScript script)
{
    private const string Advice = "Begin with a name, as in \"Bu Nina: Makan dulu!\"";

    private readonly HashSet<int> _ids = [0]; // 0 is the id of a node without one

    /// <exception cref="FormatException">The step doesn't exist, or names unknown content.</exception>
    public delegate DialogNode StepReader(string words, ContentNames names);

    /// <summary>Adds a node. Its id is a hash of its words and of the place where they are said.</summary>
    public T Add<T>(T node, int line, string place, string words = "") where T : DialogNode
    {
        uint id = 2166136261; // FNV-1a: the same on every computer
        foreach (char letter in $"{place}\n{words}") id = (id ^ letter) * 16777619;
        while (!_ids.Add((int)id)) id++;
        (node.Id, node.Line) = ((int)id, line);
        talks.Nodes.Add(node);
        return node;
    }

    /// <summary>Converts these lines, and returns the first node.</summary>
    /// <param name="lines">The lines.</param>
    /// <param name="next">The node that follows the last line, or null if the dialogue ends there.</param>
    /// <param name="place">The heading of the part, and the answers that lead to these lines.</param>
    public DialogNode? Write(ScriptLine[] lines, DialogNode? next, string place)
    {
        if (lines is not [var line, .. var rest]) return next;

        if (line.Text.StartsWith("->", StringComparison.Ordinal)) return Lead(line, rest);
        if (line.Text.StartsWith('>')) return Do(line, Write(rest, next, place), place);
        if (DialogSpeech.Read(line, script, Advice) is not { } speech) return Write(rest, next, place);

        if (speech.Voice is { } called && speech.IsBy(talker)) talks.VoiceName = called;
        ScriptLine[] answers = [.. rest.TakeWhile(static line => line.Text.StartsWith('*'))];
        next = Write(rest[answers.Length..], next, place);
        return answers.Length == 0 ? Say(speech, speech.Pages, next, place) : Ask(speech, answers, next, place);
    }

    private DialogNode? Lead(ScriptLine line, ScriptLine[] rest)
    {
        if (rest is [var lost, ..]) script.AddFault(lost.Number, $"is never said, since line {line.Number} leads to another part");
        string part = line.Text[2..].Trim();
        if (parts.TryGetValue(part, out DialogNode? first)) return first;

        script.AddFault(line.Number, $"there is no part \"== {part}\" to go on with");
        return null;
    }

    private DialogNode? Do(ScriptLine line, DialogNode? next, string place)
    {
        DialogNode? step = null;
        string words = line.Text[1..].Trim();
        script.Attempt(line.Number, () => step = readStep(words, script.Names));
        return step is null ? next : Join(Add(step, line.Number, place, words), next);
    }

    private TextNode Say(DialogSpeech speech, IEnumerable<BilingualText> pages, DialogNode? next, string place)
    {
        TextNode node = speech.ToNode(talker, pages);
        return Join(Add(node, speech.Line, place, node.Texts.Indonesia), next);
    }

    /// <summary>
    /// Converts a question. Its last page stays visible with the answers, the pages before it become a node of their own.
    /// </summary>
    private DialogNode Ask(DialogSpeech speech, ScriptLine[] answers, DialogNode? next, string place)
    {
        if (speech.Voice is not null && !speech.IsBy(talker))
        {
            script.AddFault(speech.Line, "cannot be a question: a voice has no portrait to show beside the answers");
        }
        ScriptLine? silence = answers.FirstOrDefault(static line => DialogAnswerReader.SecondsIn(line) > 0);
        var question = new ChoiceNode
        {
            Question = speech.Pages[^1],
            IsPlayer = speech.IsPlayer,
            Person = speech.IsBy(talker) ? null : speech.Person,
            Expression = speech.Face,
            Seconds = silence is null ? 0 : DialogAnswerReader.SecondsIn(silence),
        };
        Add(question, speech.Line, place, question.Question.Indonesia);
        if (silence is not null) Join(question, Write([.. silence.Lines], next, $"{place}/..."));
        foreach (ScriptLine line in answers)
        {
            if (line == silence) continue;
            (ChoiceEntry answer, ScriptLine[] reply) = DialogAnswerReader.Read(line, script);
            question.Choices.Add(answer);
            if (Write(reply, next, $"{place}/{answer.Texts.Indonesia}") is { } first) answer.Outputs.Add(first);
        }
        DialogAnswerReader.Check(question.Line, question.Choices, script);
        return speech.Pages.Count == 1 ? question : Say(speech, speech.Pages.SkipLast(1), question, place);
    }

    private static T Join<T>(T node, DialogNode? next) where T : DialogNode
    {
        if (next is not null) node.Outputs.Add(next);
        return node;
    }
}
