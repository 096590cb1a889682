using System.Collections;
using actor;
using asset;
using core;
using dialog;
using localization;
using tovarine.util;

namespace cutscene;

/// <summary>Somebody says something, and the scene waits until she has read it.</summary>
public abstract record DialogText : CutsceneNode
{
    /// <summary>An empty line begins a new page.</summary>
    public required Wording Texts { get; init; }
    public Expression Expression { get; init; }

    /// <summary>The voices that speak in it.</summary>
    public override IEnumerable<IDownloadableAsset> Assets =>
        from mark in DialogTextSubstitution.VoiceMarker.Matches(Texts)
        let voice = VoiceDialog.Find(mark.Value.Trim('#'))
        where voice is not null
        select voice;

    private protected static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    public override IEnumerator Play(Performance scene)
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

    /// <summary>Over a full picture, over words and in the dark nobody has a face.</summary>
    public SpeakerInfo SpeakerIn(Performance scene) => GetSpeaker(scene) with
    {
        IsInScene = true,
        IsUnseen = !scene.Screen.IsClearScreen || scene.Screen.IsCovered,
        IsBesideThing = scene.Pawns.Things.IsLargeShown,
        IsSheAway = scene.Pawns.TryGetByActor(GLOBAL.Player, out CutscenePawn? her)
            && (!her.IsOnStage || her.Transform.Get<PersonFigure>()?.Face == Face.Tidur),
    };

    protected abstract SpeakerInfo GetSpeaker(Performance scene);
}

/// <summary>
/// A villager speaks, or a mere voice. On stage he looks as he does there, and is seen to speak. Whoever is not there, or
/// hides, is only heard.
/// </summary>
public sealed record DialogEntry : DialogText
{
    /// <summary>The villager, if it is one.</summary>
    public ActorData? Person { get; init; }

    /// <summary>How anybody else is called. A guest on stage who is called so has his face, too.</summary>
    public Wording SpeakerName { get; init; }

    protected override SpeakerInfo GetSpeaker(Performance scene)
    {
        if (Person is null)
        {
            // A villager in quotation marks talks in his sleep, or is only heard.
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

/// <summary>The player speaks.</summary>
public sealed record DialogResponse : DialogText
{
    protected override SpeakerInfo GetSpeaker(Performance scene) => SpeakerInfo.OfPlayer(Expression);
}

/// <summary>Somebody asks, and she answers. Each answer leads on in its own way, and so does her silence.</summary>
public sealed record DialogChoice(DialogText Question, IReadOnlyList<SceneAnswer> Answers) : CutsceneNode
{
    /// <summary>How long she may think; 0 for as long as she likes.</summary>
    public float Seconds { get; init; }

    /// <summary>What follows when she has said nothing in time.</summary>
    public Sequence? Silence { get; init; }

    public override IEnumerable<CutsceneNode> Inner =>
        Answers.Select(static answer => answer.Reply).Append(Silence).OfType<Sequence>().Prepend<CutsceneNode>(Question);

    public override IEnumerator Play(Performance scene)
    {
        yield return Question.Play(scene);

        Sequence? reply = null;
        var choices = new DialogChoiceSet { TimeLimit = Seconds, OnTimeOut = () => reply = Silence };
        foreach (SceneAnswer answer in Answers) answer.Entry.OfferIn(choices, () => reply = answer.Reply);
        if (choices.Choices is [var only]) only.OnPick?.Invoke(); // whoever has no choice is not asked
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

/// <summary>Somebody calls something that is read over his head, while all else goes on.</summary>
public sealed record CallOut(Role Speaker, Wording Texts) : PromptNode
{
    protected override void Do(Performance scene)
    {
        foreach (CutscenePawn pawn in Speaker.OnStage(scene)) pawn.Call(scene.FillIn(Texts));
    }
}
