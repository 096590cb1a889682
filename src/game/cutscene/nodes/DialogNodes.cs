using System.Collections;
using actor;
using asset;
using core;
using dialog;
using localization;
using tovarine.util;

namespace cutscene;

/// <summary>Base class of spoken lines. The cutscene goes on when the player has read them.</summary>
public abstract record DialogText : CutsceneNode
{
    /// <summary>The spoken text. An empty line begins a new page.</summary>
    public required BilingualText Texts { get; init; }
    public Expression Expression { get; init; }

    /// <summary>The voice recordings that the text contains.</summary>
    public override IEnumerable<IDownloadableAsset> Assets =>
        from marker in DialogTextSubstitution.VoiceMarker.Matches(Texts)
        let voice = VoiceDialog.Find(marker.Value.Trim('#'))
        where voice is not null
        select voice;

    private protected static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    public override IEnumerator Play(CutscenePlayback playback)
    {
        Action onRead = playback.BeginLine();
        WaitCondition line = Presenter.ShowTextAndWait(Texts, GetSpeakerInfo(playback), playback.Demand);
        try
        {
            yield return line;
            onRead();
        }
        finally
        {
            if (line.KeepWaiting(frameSeconds: 0)) Presenter.Hide(); // the cutscene was cancelled
        }
    }

    /// <summary>
    /// The speaker, with the state of the screen. The dialogue box shows no portraits over pictures, narration and black.
    /// </summary>
    public SpeakerInfo GetSpeakerInfo(CutscenePlayback playback) => GetSpeaker(playback) with
    {
        IsInCutscene = true,
        IsCovered = !playback.Screen.IsClearScreen || playback.Screen.IsCovered,
        IsBesideProp = playback.Pawns.Props.IsLargeShown,
        IsPlayerAway = playback.Pawns.TryGetByActor(GLOBAL.Player, out CutscenePawn? player)
            && (!player.IsOnStage || player.Transform.Get<PersonFigure>()?.Face == Face.Tidur),
    };

    protected abstract SpeakerInfo GetSpeaker(CutscenePlayback playback);
}

/// <summary>A line of a villager, or of a voice. Only a speaker who is on stage has a portrait and moves his lips.</summary>
public sealed record DialogEntry : DialogText
{
    /// <summary>The villager, or null for a voice.</summary>
    public ActorData? Person { get; init; }

    /// <summary>Name of the voice. If an extra on stage has this name, he is the speaker.</summary>
    public BilingualText SpeakerName { get; init; }

    protected override SpeakerInfo GetSpeaker(CutscenePlayback playback)
    {
        if (Person is null)
        {
            // Searches only extras: a villager whose name is in quotation marks is just heard, for example in his sleep.
            CutscenePawn? extra = playback.Pawns.Others.FirstOrDefault(pawn =>
                pawn is { Actor: null } && (pawn.IsOnStage || pawn.IsInVideoCall) && pawn.Name == SpeakerName.Indonesia);
            return (extra?.GetSpeakerInfo(Expression) ?? SpeakerInfo.Empty) with { Name = SpeakerName };
        }

        IActor? actor = SystemLocator.ActorSystem.FindActor(Person);
        return actor is not null && playback.Pawns.TryGetByActor(actor, out CutscenePawn? pawn) && pawn.IsOnStage
            ? pawn.GetSpeakerInfo(Expression)
            : SpeakerInfo.Empty with { Name = Person.Name };
    }
}

/// <summary>A line of the player character.</summary>
public sealed record DialogResponse : DialogText
{
    protected override SpeakerInfo GetSpeaker(CutscenePlayback playback) => SpeakerInfo.OfPlayer(Expression);
}

/// <summary>A question to the player. Each answer has its own steps, and so has running out of time.</summary>
public sealed record DialogChoice(DialogText Question, IReadOnlyList<CutsceneAnswer> Answers) : CutsceneNode
{
    /// <summary>Time limit in seconds, or 0 for none.</summary>
    public float Seconds { get; init; }

    /// <summary>Steps for when the player hasn't answered in time.</summary>
    public Sequence? TimeoutSteps { get; init; }

    public override IEnumerable<CutsceneNode> ChildNodes =>
        Answers.Select(static answer => answer.Reply).Append(TimeoutSteps).OfType<Sequence>().Prepend<CutsceneNode>(Question);

    public override IEnumerator Play(CutscenePlayback playback)
    {
        yield return Question.Play(playback);

        Sequence? reply = null;
        var choices = new DialogChoiceSet { TimeLimit = Seconds, OnTimeOut = () => reply = TimeoutSteps };
        foreach (CutsceneAnswer answer in Answers) answer.Entry.AddTo(choices, () => reply = answer.Reply);
        // A single answer is given at once, even if the player lacks what it costs or requires.
        if (choices.Choices is [var only]) only.OnPick?.Invoke();
        else if (choices.Choices.Count > 1) yield return Ask(choices, Question.GetSpeakerInfo(playback));

        if (reply is not null) yield return reply.Play(playback);
    }

    private static IEnumerator Ask(DialogChoiceSet choices, SpeakerInfo speaker)
    {
        IDialogPresenter presenter = SystemLocator.DialogSystem.Presenter;
        WaitTask<int?> answer = presenter.Ask(speaker, choices);
        try
        {
            yield return answer;
        }
        finally
        {
            if (answer.KeepWaiting(frameSeconds: 0)) presenter.Hide(); // the cutscene was cancelled
        }
    }
}

/// <summary>Shows a text over an actor's head, while the cutscene goes on.</summary>
public sealed record CallOut(Role Speaker, BilingualText Texts) : InstantNode
{
    protected override void Execute(CutscenePlayback playback)
    {
        foreach (CutscenePawn pawn in Speaker.FindPawns(playback)) pawn.ShowText(playback.FillIn(Texts));
    }
}
