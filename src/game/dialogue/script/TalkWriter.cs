using localization;

namespace dialog;

/// <summary>
/// Turns the lines under a heading into the steps of a talk. The last one comes first, so that each knows what follows it.
/// </summary>
/// <param name="talks">Where they are added.</param>
/// <param name="talker">Whose talks these are.</param>
/// <param name="parts">With what each part begins that another can lead to.</param>
/// <param name="readStep">Knows what can happen between the lines.</param>
/// <param name="script">The file.</param>
internal sealed class TalkWriter(
    DialogGraph talks,
    string talker,
    IReadOnlyDictionary<string, DialogNode> parts,
    TalkWriter.StepReader readStep,
    ContentScript script)
{
    private const string Advice = "Begin with a name, as in \"Bu Nina: Makan dulu!\"";

    private readonly HashSet<int> _ids = [0]; // 0 would be no step at all

    /// <exception cref="FormatException">There is no such step, or it speaks of something that there is not.</exception>
    public delegate DialogNode StepReader(string words, ContentNames names);

    /// <summary>Adds a step. Its id comes from its words and from where they are said.</summary>
    public T Add<T>(T node, int line, string place, string words = "") where T : DialogNode
    {
        uint id = 2166136261; // FNV-1a: the same on every computer
        foreach (char letter in $"{place}\n{words}") id = (id ^ letter) * 16777619;
        while (!_ids.Add((int)id)) id++;
        (node.Id, node.Line) = ((int)id, line);
        talks.Nodes.Add(node);
        return node;
    }

    /// <summary>Writes these lines, and answers with the first step.</summary>
    /// <param name="lines">What is said and done.</param>
    /// <param name="next">With what the talk goes on afterwards; null when it ends.</param>
    /// <param name="place">The heading, and the answers that lead here.</param>
    public DialogNode? Write(TalkLine[] lines, DialogNode? next, string place)
    {
        if (lines is not [var line, .. var rest]) return next;

        if (line.Text.StartsWith("->", StringComparison.Ordinal)) return Lead(line, rest);
        if (line.Text.StartsWith('>')) return Do(line, Write(rest, next, place), place);
        if (TalkSpeech.Read(line, script, Advice) is not { } speech) return Write(rest, next, place);

        if (speech.Voice is { } called && speech.IsBy(talker)) talks.VoiceName = called;
        TalkLine[] answers = [.. rest.TakeWhile(static line => line.Text.StartsWith('*'))];
        next = Write(rest[answers.Length..], next, place);
        return answers.Length == 0 ? Say(speech, speech.Pages, next, place) : Ask(speech, answers, next, place);
    }

    private DialogNode? Lead(TalkLine line, TalkLine[] rest)
    {
        if (rest is [var lost, ..]) script.AddFault(lost.Number, $"is never said, since line {line.Number} leads elsewhere");
        string part = line.Text[2..].Trim();
        if (parts.TryGetValue(part, out DialogNode? first)) return first;

        script.AddFault(line.Number, $"there is no part \"== {part}\" to go on with");
        return null;
    }

    private DialogNode? Do(TalkLine line, DialogNode? next, string place)
    {
        DialogNode? step = null;
        string words = line.Text[1..].Trim();
        script.Attempt(line.Number, () => step = readStep(words, script.Names));
        return step is null ? next : Join(Add(step, line.Number, place, words), next);
    }

    private TextNode Say(TalkSpeech speech, IEnumerable<Wording> pages, DialogNode? next, string place)
    {
        TextNode node = speech.ToNode(talker, pages);
        return Join(Add(node, speech.Line, place, node.Texts.Indonesia), next);
    }

    /// <summary>The last page stays in sight while she thinks; those before it are a step of their own.</summary>
    private DialogNode Ask(TalkSpeech speech, TalkLine[] answers, DialogNode? next, string place)
    {
        if (speech.Voice is not null && !speech.IsBy(talker))
        {
            script.AddFault(speech.Line, "cannot ask: of a mere voice nothing is seen while she thinks");
        }
        TalkLine? silence = answers.FirstOrDefault(static line => TalkAnswer.SecondsIn(line) > 0);
        var question = new ChoiceNode
        {
            Question = speech.Pages[^1],
            IsPlayer = speech.IsPlayer,
            Person = speech.IsBy(talker) ? null : speech.Person,
            Expression = speech.Face,
            Seconds = silence is null ? 0 : TalkAnswer.SecondsIn(silence),
        };
        Add(question, speech.Line, place, question.Question.Indonesia);
        if (silence is not null) Join(question, Write([.. silence.Lines], next, $"{place}/..."));
        foreach (TalkLine line in answers)
        {
            if (line == silence) continue;
            (ChoiceEntry answer, TalkLine[] reply) = TalkAnswer.Read(line, script);
            question.Choices.Add(answer);
            if (Write(reply, next, $"{place}/{answer.Texts.Indonesia}") is { } first) answer.Outputs.Add(first);
        }
        TalkAnswer.Check(question.Line, question.Choices, script);
        return speech.Pages.Count == 1 ? question : Say(speech, speech.Pages.SkipLast(1), question, place);
    }

    private static T Join<T>(T node, DialogNode? next) where T : DialogNode
    {
        if (next is not null) node.Outputs.Add(next);
        return node;
    }
}
