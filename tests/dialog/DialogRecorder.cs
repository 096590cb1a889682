using actor;
using core;
using journeys;
using quest;

namespace dialog.tests;

/// <summary>Plays dialogues in the real game, and records what is shown.</summary>
public sealed class Listener : IDisposable
{
    private const int MostTaps = 100; // stops at a question without an answer

    private readonly ContentCopy _content = new();
    private readonly List<string> _heard = [];
    private readonly IDialogPresenter _presenter;
    private DialogChoiceSet? _asked;
    private string _speaker = "";

    public Listener()
    {
        foreach (string talk in Directory.GetFiles(ContentCopy.Talks, "*.talk"))
        {
            File.Copy(talk, Path.Combine(_content.Folder, "talks", Path.GetFileName(talk)));
        }
        Play = new Play(content: _content.Folder).BeginGame();
        _presenter = SystemLocator.DialogSystem.Presenter;
        _presenter.SpeakerShown += speaker =>
            _speaker = speaker.Expression == default ? $"{speaker.Name}" : $"{speaker.Name} ({speaker.Expression})";
        _presenter.PageShown += page => _heard.Add($"{_speaker}: {page}");
        _presenter.ChoicesShown += (_, choices) => Ask(choices);
    }

    public Play Play { get; }

    /// <summary>
    /// Starts a dialogue for each line with ==, picks an answer or taps a button for each with &gt;, and skips the other lines.
    /// Returns these lines, each followed by what was shown after it.
    /// </summary>
    public IReadOnlyList<string> Hear(string talk, params string[] script)
    {
        var talks = Play.Stage.Content.Get<DialogGraph>(talk);
        SystemLocator.DialogSystem.Abort(); // left by a failed test
        _asked = null;
        _heard.Clear();
        foreach (string line in script.Where(static line => line[0] is '=' or '>'))
        {
            _heard.Add(line);
            if (line[0] == '=') Begin(talks, line[3..]);
            else Do(line[2..]);
            for (int taps = 0; taps < MostTaps && _presenter.IsSpeaking && _asked is null; taps++) _presenter.Next();
        }
        return [.. _heard];
    }

    public void Dispose()
    {
        Play.Dispose();
        _content.Dispose();
    }

    private void Begin(DialogGraph talks, string reason)
    {
        SystemLocator.ActorSystem.TryGetActorByName("Bu Nina", out IActor? nina);
        if (reason == "talk") talks.Play(nina.GetSpeakerInfo(), onComplete: null);
        else if (reason == "first talk") talks.PlayEventOrDefault(nina.GetSpeakerInfo(), DialogMark.FIRST_TALK, onComplete: null);
        else talks.PlayQuestEvent(nina, Play.Stage.Content.Get<QuestData>(reason), DialogMark.QUEST_START, onComplete: null);
    }

    private void Do(string what)
    {
        (DialogChoiceSet? asked, _asked) = (_asked, null);
        if (asked is null) Play.Tap(what);
        else if (what == "...") Play.Wait(asked.TimeLimit + 0.1f);
        else asked.Choices.Single(answer => answer.Text == what).OnPick!();
    }

    private void Ask(DialogChoiceSet choices)
    {
        _asked = choices;
        foreach ((string text, _, ChoicePrice price, _) in choices.Choices)
        {
            _heard.Add($"* {text}{Price("coin", price.coin)}{Price("communication", price.communication)}");
        }
    }

    private static string Price(string what, int count) => count == 0 ? "" : $" [{what} {count}]";
}
