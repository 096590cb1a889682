using dialog;

namespace cutscene;

/// <summary>Converts the lines of a cutscene file to steps.</summary>
internal sealed class SceneWriter(ContentScript script)
{
    private const string Advice = "Begin with a name, or with a ~ when it is seen or heard";

    public ContentScript Script => script;

    /// <summary>Converts these lines to a sequence.</summary>
    public Sequence Write(IReadOnlyList<TalkLine> lines)
    {
        List<CutsceneNode> steps = [];
        for (int i = 0; i < lines.Count; i++)
        {
            TalkLine[] answers = IsSpeech(lines[i]) ? [.. lines.Skip(i + 1).TakeWhile(static line => line.Text.StartsWith('*'))] : [];
            Write(lines[i], answers, steps);
            i += answers.Length;
        }
        return new Sequence(steps);
    }

    private void Write(TalkLine line, TalkLine[] answers, List<CutsceneNode> steps)
    {
        if (SceneCondition.IsIn(line))
        {
            new SceneCondition([line], script).AddTo(steps, Write(line.Lines), line.Number);
            return;
        }
        // Nested lines are conditions, or steps that play in parallel.
        TalkLine[] conditions = [.. line.Lines.Where(static under => under.Lines.Count == 0 && SceneCondition.IsIn(under))];
        TalkLine bare = line.With(line.Lines.Except(conditions));
        if (ReadStep(bare, answers) is { } step) new SceneCondition(conditions, script).AddTo(steps, step, line.Number);
    }

    private CutsceneNode? ReadStep(TalkLine line, TalkLine[] answers)
    {
        CutsceneNode? step = null;
        IEnumerable<TalkLine> meanwhile = line.Lines;
        if (line.Text.StartsWith("->", StringComparison.Ordinal)) step = new GoOnWith(line.Text[2..].Trim());
        else if (line.Text.StartsWith('>')) script.Attempt(line.Number, () => step = EffectWords.Read(line.Text[1..].Trim(), script.Names));
        else if (line.Text.StartsWith('~'))
        {
            (string sentence, string words) = SceneLine.Divide(line.Text[1..].Trim());
            var direction = new SceneLine(line, words, this);
            script.Attempt(line.Number, () => step = StageDirections.Read(sentence, direction, script.Names));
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

    private CutsceneNode? ReadSpeech(TalkLine line, TalkLine[] answers)
    {
        if (TalkSpeech.Read(line, script, Advice) is not { } speech) return null;
        return answers.Length == 0 ? DialogWords.Say(speech) : ReadQuestion(speech, answers);
    }

    private DialogChoice ReadQuestion(TalkSpeech speech, TalkLine[] lines)
    {
        float seconds = 0;
        Sequence? silence = null;
        List<SceneAnswer> answers = [];
        foreach (TalkLine line in lines)
        {
            if (TalkAnswer.SecondsIn(line) is > 0 and var time) (seconds, silence) = (time, Write(line.Lines));
            else
            {
                (ChoiceEntry answer, TalkLine[] reply) = TalkAnswer.Read(line, script);
                answers.Add(new SceneAnswer(answer, Write(reply)));
            }
        }
        TalkAnswer.Check(speech.Line, [.. answers.Select(static answer => answer.Entry)], script);
        return DialogWords.Ask(speech, answers, seconds, silence);
    }

    private static bool IsSpeech(TalkLine line) => !IsStep(line) && !SceneCondition.IsIn(line);

    private static bool IsStep(TalkLine line) => line.Text[0] is '~' or '>';
}
