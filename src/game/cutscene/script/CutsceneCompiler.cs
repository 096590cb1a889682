using dialog;

namespace cutscene;

/// <summary>Converts the lines of a cutscene file to steps.</summary>
internal sealed class CutsceneCompiler(ContentScript script)
{
    private const string Advice = "Begin with a name, or with a ~ for a stage direction";

    public ContentScript Script => script;

    /// <summary>Converts these lines to a sequence.</summary>
    public Sequence Write(IReadOnlyList<ScriptLine> lines)
    {
        List<CutsceneNode> steps = [];
        for (int i = 0; i < lines.Count; i++)
        {
            ScriptLine[] answers = IsSpeech(lines[i]) ? [.. lines.Skip(i + 1).TakeWhile(static line => line.Text.StartsWith('*'))] : [];
            Write(lines[i], answers, steps);
            i += answers.Length;
        }
        return new Sequence(steps);
    }

    private void Write(ScriptLine line, ScriptLine[] answers, List<CutsceneNode> steps)
    {
        if (CutsceneCondition.IsIn(line))
        {
            new CutsceneCondition([line], script).AddTo(steps, Write(line.Lines), line.Number);
            return;
        }
        // Nested lines are conditions, or steps that play in parallel.
        ScriptLine[] conditions = [.. line.Lines.Where(static under => under.Lines.Count == 0 && CutsceneCondition.IsIn(under))];
        ScriptLine bare = line.With(line.Lines.Except(conditions));
        if (ReadStep(bare, answers) is { } step) new CutsceneCondition(conditions, script).AddTo(steps, step, line.Number);
    }

    private CutsceneNode? ReadStep(ScriptLine line, ScriptLine[] answers)
    {
        CutsceneNode? step = null;
        IEnumerable<ScriptLine> meanwhile = line.Lines;
        if (line.Text.StartsWith("->", StringComparison.Ordinal)) step = new GoOnWith(line.Text[2..].Trim());
        else if (line.Text.StartsWith('>')) script.Attempt(line.Number,
            () => step = EffectNodeReader.Read(line.Text[1..].Trim(), script.Names));
        else if (line.Text.StartsWith('~'))
        {
            (string sentence, string words) = CutsceneLine.Divide(line.Text[1..].Trim());
            var direction = new CutsceneLine(line, words, this);
            script.Attempt(line.Number, () => step = CutsceneNodeReader.Read(sentence, direction, script.Names));
            if (step is not null) meanwhile = direction.End();
        }
        else
        {
            meanwhile = line.Lines.Where(IsStep);
            step = ReadSpeech(line.With(line.Lines.Except(meanwhile)), answers);
        }
        if (step is null) return null;

        step = step with { Line = line.Number };
        return meanwhile.Any() ? new AsyncNode([step, .. Write([.. meanwhile]).Steps]) { Line = line.Number } : step;
    }

    private CutsceneNode? ReadSpeech(ScriptLine line, ScriptLine[] answers)
    {
        if (DialogSpeech.Read(line, script, Advice) is not { } speech) return null;
        return answers.Length == 0 ? DialogNodeReader.Say(speech) : ReadQuestion(speech, answers);
    }

    private DialogChoice ReadQuestion(DialogSpeech speech, ScriptLine[] lines)
    {
        float seconds = 0;
        Sequence? silence = null;
        List<CutsceneAnswer> answers = [];
        foreach (ScriptLine line in lines)
        {
            if (DialogAnswerReader.SecondsIn(line) is > 0 and var time) (seconds, silence) = (time, Write(line.Lines));
            else
            {
                (ChoiceEntry answer, ScriptLine[] reply) = DialogAnswerReader.Read(line, script);
                answers.Add(new CutsceneAnswer(answer, Write(reply)));
            }
        }
        DialogAnswerReader.Check(speech.Line, [.. answers.Select(static answer => answer.Entry)], script);
        return DialogNodeReader.Ask(speech, answers, seconds, silence);
    }

    private static bool IsSpeech(ScriptLine line) => !IsStep(line) && !CutsceneCondition.IsIn(line);

    private static bool IsStep(ScriptLine line) => line.Text[0] is '~' or '>';
}
