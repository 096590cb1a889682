using dialog;

namespace cutscene;

/// <summary>Converts the lines of a cutscene file to steps.</summary>
internal sealed class CutsceneCompiler(ContentScript script)
{
    private const string Advice = "Begin with a name, or with a ~ for a stage direction";

    public ContentScript Script => script;

    /// <summary>Converts these lines to a sequence.</summary>
    public Sequence Compile(IReadOnlyList<ScriptLine> lines)
    {
        List<CutsceneNode> steps = [];
        for (int i = 0; i < lines.Count; i++)
        {
            // Answers follow their question, without being nested in it.
            IEnumerable<ScriptLine> answers = lines.Skip(i + 1).TakeWhile(static line => line.Text.StartsWith('*'));
            ScriptLine[] ownAnswers = IsSpeech(lines[i]) ? [.. answers] : [];
            Compile(lines[i], ownAnswers, steps);
            i += ownAnswers.Length;
        }
        return new Sequence(steps);
    }

    private void Compile(ScriptLine line, ScriptLine[] answers, List<CutsceneNode> steps)
    {
        if (CutsceneCondition.IsCondition(line))
        {
            new CutsceneCondition([line], script).AddTo(steps, Compile(line.Lines), line.Number);
            return;
        }
        // Nested lines are conditions, or steps that play in parallel.
        ScriptLine[] conditions = [.. line.Lines.Where(static nested => nested.Lines.Count == 0 && CutsceneCondition.IsCondition(nested))];
        ScriptLine lineWithoutConditions = line.With(line.Lines.Except(conditions));
        if (ReadStep(lineWithoutConditions, answers) is { } step) new CutsceneCondition(conditions, script).AddTo(steps, step, line.Number);
    }

    private CutsceneNode? ReadStep(ScriptLine line, ScriptLine[] answers)
    {
        CutsceneNode? step = null;
        IEnumerable<ScriptLine> parallelLines = line.Lines;
        if (line.Text.StartsWith("->", StringComparison.Ordinal)) step = new GoToPart(line.Text[2..].Trim());
        else if (line.Text.StartsWith('>'))
        {
            script.Attempt(line.Number, () => step = EffectNodeReader.Read(line.Text[1..].Trim(), script.Names));
        }
        else if (line.Text.StartsWith('~'))
        {
            (string sentence, string text) = CutsceneLine.SplitAtColon(line.Text[1..].Trim());
            var stageDirection = new CutsceneLine(line, text, this);
            script.Attempt(line.Number, () => step = CutsceneNodeReader.Read(sentence, stageDirection, script.Names));
            if (step is not null) parallelLines = stageDirection.GetUnreadLines();
        }
        else
        {
            parallelLines = line.Lines.Where(IsStep);
            step = ReadSpeech(line.With(line.Lines.Except(parallelLines)), answers);
        }
        if (step is null) return null;

        step = step with { Line = line.Number };
        return parallelLines.Any() ? new AsyncNode([step, .. Compile([.. parallelLines]).Steps]) { Line = line.Number } : step;
    }

    private CutsceneNode? ReadSpeech(ScriptLine line, ScriptLine[] answers)
    {
        if (DialogSpeech.Read(line, script, Advice) is not { } speech) return null;
        return answers.Length == 0 ? DialogNodeReader.CreateLine(speech) : ReadQuestion(speech, answers);
    }

    private DialogChoice ReadQuestion(DialogSpeech speech, ScriptLine[] lines)
    {
        float seconds = 0;
        Sequence? timeoutSteps = null;
        List<CutsceneAnswer> answers = [];
        foreach (ScriptLine line in lines)
        {
            float timeLimit = DialogAnswerReader.GetTimeLimit(line);
            if (timeLimit > 0)
            {
                seconds = timeLimit;
                timeoutSteps = Compile(line.Lines);
                continue;
            }
            (ChoiceEntry answer, ScriptLine[] reply) = DialogAnswerReader.Read(line, script);
            answers.Add(new CutsceneAnswer(answer, Compile(reply)));
        }
        DialogAnswerReader.Check(speech.Line, [.. answers.Select(static answer => answer.Entry)], script);
        return DialogNodeReader.CreateQuestion(speech, answers, seconds, timeoutSteps);
    }

    private static bool IsSpeech(ScriptLine line) => !IsStep(line) && !CutsceneCondition.IsCondition(line);

    private static bool IsStep(ScriptLine line) => line.Text[0] is '~' or '>';
}
