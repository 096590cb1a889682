using actor;
using core;
using quest;

namespace dialog.tests;

/// <summary>Plays dialogues in the real game, and records what is shown.</summary>
public sealed class DialogRecorder : IDisposable
{
    private const int MaxTaps = 100; // stops at a question without an answer

    // Written in place of an answer to let the time run out.
    private const string NoAnswer = "...";

    private readonly ContentCopy _content = new();
    private readonly List<string> _transcript = [];
    private readonly IDialogPresenter _presenter;
    private DialogChoiceSet? _openQuestion;
    private string _speaker = "";

    public DialogRecorder()
    {
        foreach (string dialogFile in Directory.GetFiles(ContentCopy.TestDialogFolder, "*.talk"))
        {
            File.Copy(dialogFile, Path.Combine(_content.Folder, "talks", Path.GetFileName(dialogFile)));
        }
        Driver = new GameDriver(contentFolder: _content.Folder).BeginGame();
        _presenter = SystemLocator.DialogSystem.Presenter;
        _presenter.SpeakerShown += speaker =>
            _speaker = speaker.Expression == default ? $"{speaker.Name}" : $"{speaker.Name} ({speaker.Expression})";
        _presenter.PageShown += page => _transcript.Add($"{_speaker}: {page}");
        _presenter.ChoicesShown += (_, choices) => RecordQuestion(choices);
    }

    public GameDriver Driver { get; }

    /// <summary>
    /// Starts a dialogue for each line with ==, picks an answer or taps a button for each with &gt;, and skips the other lines.
    /// Returns these lines, each followed by what was shown after it.
    /// </summary>
    public IReadOnlyList<string> PlayScript(string dialogName, params string[] script)
    {
        var dialog = Driver.Stage.Content.Get<DialogGraph>(dialogName);
        SystemLocator.DialogSystem.Abort(); // left by a failed test
        _openQuestion = null;
        _transcript.Clear();
        foreach (string line in script.Where(static line => line[0] is '=' or '>'))
        {
            _transcript.Add(line);
            if (line[0] == '=') Begin(dialog, line[3..]);
            else AnswerOrTap(line[2..]);
            for (int taps = 0; taps < MaxTaps && _presenter.IsSpeaking && _openQuestion is null; taps++) _presenter.Next();
        }
        return [.. _transcript];
    }

    public void Dispose()
    {
        Driver.Dispose();
        _content.Dispose();
    }

    private void Begin(DialogGraph dialog, string heading)
    {
        SystemLocator.ActorSystem.TryGetActorByName("Bu Nina", out IActor? nina);
        if (heading == "talk") dialog.Play(nina.GetSpeakerInfo(), onComplete: null);
        else if (heading == "first talk") dialog.PlayEventOrDefault(nina.GetSpeakerInfo(), DialogMark.FIRST_TALK, onComplete: null);
        else dialog.PlayQuestEvent(nina, Driver.Stage.Content.Get<QuestData>(heading), DialogMark.QUEST_SUCCESS, onComplete: null);
    }

    private void AnswerOrTap(string answerText)
    {
        DialogChoiceSet? question = _openQuestion;
        _openQuestion = null;
        if (question is null) Driver.Tap(answerText);
        else if (answerText == NoAnswer) Driver.Wait(question.TimeLimit + 0.1f);
        else question.Choices.Single(answer => answer.Text == answerText).OnPick!();
    }

    private void RecordQuestion(DialogChoiceSet choices)
    {
        _openQuestion = choices;
        foreach (DialogChoiceSet.Choice choice in choices.Choices)
        {
            string price = Describe("coin", choice.Price.coin) + Describe("communication", choice.Price.communication);
            _transcript.Add($"* {choice.Text}{price}");
        }
    }

    private static string Describe(string name, int count) => count == 0 ? "" : $" [{name} {count}]";
}
