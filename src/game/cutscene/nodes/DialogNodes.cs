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
        from mark in DialogTextSubstitution.VoiceMarker.Matches(Texts)
        let voice = VoiceDialog.Find(mark.Value.Trim('#'))
        where voice is not null
        select voice;

    private protected static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    public override IEnumerator Play(CutscenePlayback scene)
    {
        Action onRead = scene.Hear();
        WaitCondition line = Presenter.Say(Texts, SpeakerIn(scene), scene.Demand);
        try
        {
            yield return line;
            onRead();
        }
        finally
        {
            if (line.KeepWaiting(frameSeconds: 0)) Presenter.Hide();
        }
    }

    /// <summary>
    /// The speaker, with the state of the screen. The dialogue box shows no portraits over pictures, narration and black.
    /// </summary>
    public SpeakerInfo SpeakerIn(CutscenePlayback scene) => GetSpeaker(scene) with
    {
        IsInScene = true,
        IsUnseen = !scene.Screen.IsClearScreen || scene.Screen.IsCovered,
        IsBesideThing = scene.Pawns.Things.IsLargeShown,
        IsSheAway = scene.Pawns.TryGetByActor(GLOBAL.Player, out CutscenePawn? her)
            && (!her.IsOnStage || her.Transform.Get<PersonFigure>()?.Face == Face.Tidur),
    };

    protected abstract SpeakerInfo GetSpeaker(CutscenePlayback scene);
}

/// <summary>A line of a villager, or of a voice. Only a speaker who is on stage has a portrait and moves his lips.</summary>
public sealed record DialogEntry : DialogText
{
    /// <summary>The villager, or null for a voice.</summary>
    public ActorData? Person { get; init; }

    /// <summary>Name of the voice. If an extra on stage has this name, he is the speaker.</summary>
    public BilingualText SpeakerName { get; init; }

    protected override SpeakerInfo GetSpeaker(CutscenePlayback scene)
    {
        if (Person is null)
        {
            // Searches only extras: a villager whose name is in quotation marks is just heard, for example in his sleep.
            CutscenePawn? guest = scene.Pawns.Others.FirstOrDefault(pawn =>
                pawn is { Actor: null } && (pawn.IsOnStage || pawn.IsCalling) && pawn.Name == SpeakerName.Indonesia);
            return (guest?.GetSpeakerInfo(Expression) ?? SpeakerInfo.Empty) with { Name = SpeakerName };
        }

        IActor? actor = SystemLocator.ActorSystem.FindActor(Person);
        return actor is not null && scene.Pawns.TryGetByActor(actor, out CutscenePawn? pawn) && pawn.IsOnStage
            ? pawn.GetSpeakerInfo(Expression)
            : SpeakerInfo.Empty with { Name = Person.Name };
    }
}

/// <summary>A line of the player character.</summary>
public sealed record DialogResponse : DialogText
{
    protected override SpeakerInfo GetSpeaker(CutscenePlayback scene) => SpeakerInfo.OfPlayer(Expression);
}

/// <summary>A question to the player. Each answer has its own steps, and so has running out of time.</summary>
public sealed record DialogChoice(DialogText Question, IReadOnlyList<CutsceneAnswer> Answers) : CutsceneNode
{
    /// <summary>Time limit in seconds, or 0 for none.</summary>
    public float Seconds { get; init; }

    /// <summary>Steps for when the player hasn't answered in time.</summary>
    public Sequence? Silence { get; init; }

    public override IEnumerable<CutsceneNode> ChildNodes =>
        Answers.Select(static answer => answer.Reply).Append(Silence).OfType<Sequence>().Prepend<CutsceneNode>(Question);

    public override IEnumerator Play(CutscenePlayback scene)
    {
        yield return Question.Play(scene);

        Sequence? reply = null;
        var choices = new DialogChoiceSet { TimeLimit = Seconds, OnTimeOut = () => reply = Silence };
        foreach (CutsceneAnswer answer in Answers) answer.Entry.OfferIn(choices, () => reply = answer.Reply);
        if (choices.Choices is [var only]) only.OnPick?.Invoke(); // a single answer is given at once
        else if (choices.Choices.Count > 1) yield return Ask(choices, Question.SpeakerIn(scene));

        if (reply is not null) yield return reply.Play(scene);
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
            if (answer.KeepWaiting(frameSeconds: 0)) presenter.Hide();
        }
    }
}

/// <summary>Shows a text over an actor's head, while the cutscene goes on.</summary>
public sealed record CallOut(Role Speaker, BilingualText Texts) : PromptNode
{
    protected override void Do(CutscenePlayback scene)
    {
        foreach (CutscenePawn pawn in Speaker.OnStage(scene)) pawn.Call(scene.FillIn(Texts));
    }
}
