using dialog;

namespace cutscene;

/// <summary>
/// Converts the lines of a cutscene file to steps: spoken lines such as <c>Mama: Pagi.</c>, with the answers below them, stage
/// directions such as <c>~ Mama sits</c>, effects such as <c>&gt; give Apel</c>, and links to other parts such as <c>-&gt; dapur</c>.
/// </summary>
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
            AddStep(lines[i], ownAnswers, steps);
            i += ownAnswers.Length;
        }
        return new Sequence(steps);
    }

    private void AddStep(ScriptLine line, ScriptLine[] answers, List<CutsceneNode> steps)
    {
        if (CutsceneCondition.IsCondition(line))
        {
            new CutsceneCondition([line], script).AddTo(steps, Compile(line.Lines), line.Number);
            return;
        }
        // A condition with lines below it is a step of its own, which plays in parallel. All others are conditions of this line.
        ScriptLine[] conditions = [.. line.Lines.Where(static nested => nested.Lines.Count == 0 && CutsceneCondition.IsCondition(nested))];
        ScriptLine lineWithoutConditions = line.With(line.Lines.Except(conditions));
        if (CompileLine(lineWithoutConditions, answers) is not { } step) return;

        new CutsceneCondition(conditions, script).AddTo(steps, step, line.Number);
    }

    /// <summary>Converts a line with those that play in parallel with it. Returns null if it has a fault.</summary>
    private CutsceneNode? CompileLine(ScriptLine line, ScriptLine[] answers)
    {
        (CutsceneNode? step, IReadOnlyList<ScriptLine> parallelLines) = line.Text[0] switch
        {
            '~' => ReadStageDirection(line),
            '>' => (ReadEffect(line), line.Lines),
            _ when IsLink(line) => (ReadLink(line), []),
            _ => ReadSpeech(line, answers),
        };
        if (step is null) return null;

        step = step with { Line = line.Number };
        return parallelLines.Count > 0 ? new AsyncNode([step, .. Compile(parallelLines).Steps]) { Line = line.Number } : step;
    }

    private (CutsceneNode? Step, IReadOnlyList<ScriptLine> ParallelLines) ReadStageDirection(ScriptLine line)
    {
        CutsceneNode? step = null;
        (string sentence, string text) = StageDirection.SplitAtColon(line.Text[1..].Trim());
        var stageDirection = new StageDirection(line, text, this);
        script.Attempt(line.Number, () => step = CutsceneNodeReader.Read(sentence, stageDirection, script.Names));
        return (step, step is null ? [] : stageDirection.FinishReading());
    }

    private CutsceneNode? ReadEffect(ScriptLine line)
    {
        CutsceneNode? step = null;
        script.Attempt(line.Number, () => step = EffectNodeReader.Read(line.Text[1..].Trim(), script.Names));
        return step;
    }

    private GoToPart ReadLink(ScriptLine line)
    {
        line.RejectLinesBelow(script);
        return new GoToPart(line.Text[2..].Trim());
    }

    private (CutsceneNode? Step, IReadOnlyList<ScriptLine> ParallelLines) ReadSpeech(ScriptLine line, ScriptLine[] answers)
    {
        // The other nested lines are translations and further pages.
        ScriptLine[] parallelLines = [.. line.Lines.Where(IsStageDirectionOrEffect)];
        if (DialogSpeech.Read(line.With(line.Lines.Except(parallelLines)), script, Advice) is not { } speech) return (null, []);
        return (answers.Length == 0 ? DialogNodeReader.CreateLine(speech) : ReadQuestion(speech, answers), parallelLines);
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
                if (timeoutSteps is not null) script.AddFault(line.Number, "is a second time limit for the same question");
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

    private static bool IsSpeech(ScriptLine line) =>
        !IsStageDirectionOrEffect(line) && !IsLink(line) && !CutsceneCondition.IsCondition(line);

    private static bool IsStageDirectionOrEffect(ScriptLine line) => line.Text[0] is '~' or '>';

    private static bool IsLink(ScriptLine line) => line.Text.StartsWith("->", StringComparison.Ordinal);
}
