using System.Collections;
using core;
using dialog;
using tovarine.util;

namespace cutscene;

/// <summary>Somebody says something.</summary>
internal sealed record DialogEntry(TalkSpeech Speech) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        foreach (string page in Speech.Pages.Select(static page => page.ToString()))
        {
            yield return SystemLocator.DialogSystem.Presenter.Say(page, SpeakerOf(Speech));
        }
    }

    public static SpeakerInfo SpeakerOf(TalkSpeech speech) =>
        speech.IsPlayer ? SpeakerInfo.OfPlayer(speech.Face)
        : speech.Person?.GetDataSpeakerInfo(speech.Face) ?? SpeakerInfo.Empty with { Name = speech.Voice ?? default };
}

/// <summary>Somebody asks, and she answers.</summary>
internal sealed record DialogChoice(TalkSpeech Speech, IReadOnlyList<SceneAnswer> Answers, float Seconds, Sequence? Silence) : CutsceneNode
{
    public override IEnumerable<CutsceneNode> Inner =>
        [.. Answers.Select(static answer => answer.Reply), .. Silence is null ? Array.Empty<Sequence>() : [Silence]];

    public override IEnumerator Play(Performance scene)
    {
        yield return new DialogEntry(Speech).Play(scene);
        SceneAnswer[] given = [.. Answers.Where(static answer => answer.Entry.CanBeGiven())];
        var choices = new DialogChoiceSet { TimeLimit = Seconds };
        foreach (SceneAnswer answer in given) choices.AddChoice(answer.Entry.Texts, price: answer.Entry.Price);
        WaitTask<int?> answered = SystemLocator.DialogSystem.Presenter.Ask(DialogEntry.SpeakerOf(Speech), choices);
        yield return answered;
        if ((answered.Result is { } place ? given[place].Reply : Silence) is { } reply) yield return reply.Play(scene);
    }
}
