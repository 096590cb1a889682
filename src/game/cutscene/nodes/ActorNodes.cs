using System.Collections;
using System.Numerics;
using actor;
using core;
using dialog;
using pawn;

namespace cutscene;

/// <summary>
/// Base class of steps in which an actor does something that takes time. For <c>everybody</c>, all actors do it in parallel, so
/// <see cref="Act"/> may only yield null. Actors who are not on stage are skipped.
/// </summary>
public abstract record ActorNode(Role Who) : CutsceneNode
{
    public sealed override IEnumerator Play(CutscenePlayback scene)
    {
        List<IEnumerator> acts = [.. Who.OnStage(scene).Select(pawn => Act(scene, pawn))];
        try
        {
            while (acts.RemoveAll(static act => !act.MoveNext()) >= 0 && acts.Count > 0) yield return null;
        }
        finally
        {
            foreach (IEnumerator act in acts) (act as IDisposable)?.Dispose();
        }
    }

    protected abstract IEnumerator Act(CutscenePlayback scene, CutscenePawn pawn);
}

/// <summary>Base class of steps in which an actor does something at once.</summary>
public abstract record ActorPrompt(Role Who) : PromptNode
{
    protected sealed override void Do(CutscenePlayback scene)
    {
        foreach (CutscenePawn pawn in Who.OnStage(scene)) Do(scene, pawn);
    }

    protected abstract void Do(CutscenePlayback scene, CutscenePawn pawn);
}

/// <summary>Places an actor at a spot.</summary>
public sealed record SpawnActor(Role Who, Spot Where, FaceDirection? Looks = null) : PromptNode, IAtSpot
{
    protected override void Do(CutscenePlayback scene)
    {
        if (Who.Enter(scene) is not { } pawn) return;

        StagePlace place = Where.Find(scene, pawn);
        pawn.Place(place with { Looks = Looks ?? place.Looks });
    }
}

/// <summary>An actor enters, and may walk on to a spot.</summary>
public sealed record ComeOnStage(Role Who, Exit From, Spot? To = null, float Haste = 1) : CutsceneNode, IStaged
{
    public string? Validate(Setting set) => From.Validate(set) ?? To?.Validate(set);

    public override IEnumerator Play(CutscenePlayback scene)
    {
        if (Who.Enter(scene) is not { } pawn) yield break;

        Vector2 goal = To?.Find(scene, pawn).At ?? GLOBAL.Player.Position;
        (Vector2 inside, Vector2 outside) = From.Find(goal);
        pawn.Place(new StagePlace(outside));
        yield return pawn.Walk(To?.Find(scene, pawn) ?? new StagePlace(inside), Haste);
    }
}

/// <summary>An actor walks or runs to a spot.</summary>
public sealed record MoveActor(Role Who, Spot Where, float Haste = 1) : ActorNode(Who), IAtSpot
{
    /// <summary>Speed factor for running.</summary>
    public const float Run = 1.8f;

    protected override IEnumerator Act(CutscenePlayback scene, CutscenePawn pawn) => pawn.Walk(Where.Find(scene, pawn), Haste);
}

/// <summary>An actor hops to a spot.</summary>
public sealed record HopActor(Role Who, Spot Where) : ActorNode(Who), IAtSpot
{
    private const float Height = 0.45f, HopsInASecond = 2.6f;

    protected override IEnumerator Act(CutscenePlayback scene, CutscenePawn pawn)
    {
        IEnumerator walk = pawn.Walk(Where.Find(scene, pawn), MoveActor.Run);
        PersonFigure? figure = pawn.Transform.Get<PersonFigure>();
        double begun = Stage.Current.Now;
        using (walk as IDisposable)
        {
            while (walk.MoveNext())
            {
                figure?.Lift = Height * MathF.Abs(MathF.Sin((float)(Stage.Current.Now - begun) * HopsInASecond * MathF.PI));
                yield return null;
            }
        }
    }
}

/// <summary>An actor walks off the stage. He can enter again.</summary>
public sealed record LeaveStage(Role Who, Exit To, float Haste = 1) : ActorNode(Who), IStaged
{
    public string? Validate(Setting set) => To.Validate(set);

    protected override IEnumerator Act(CutscenePlayback scene, CutscenePawn pawn)
    {
        (Vector2 inside, Vector2 outside) = To.Find(pawn.Locomotion.Position);
        IEnumerator walk = pawn.Walk(new StagePlace(inside), Haste, outside);
        using (walk as IDisposable)
        {
            while (walk.MoveNext()) yield return null;
        }
        if (pawn.IsOnStage) pawn.Hide();
    }
}

/// <summary>Plays a movement without turning the actor round, so that he walks backwards.</summary>
public sealed record Backwards(ActorNode Move) : CutsceneNode, IStaged
{
    public override IEnumerable<CutsceneNode> ChildNodes => [Move];

    public string? Validate(Setting set) => (Move as IStaged)?.Validate(set);

    public override IEnumerator Play(CutscenePlayback scene)
    {
        (Locomotion Legs, FaceDirection Looks)[] before =
            [.. Move.Who.OnStage(scene).Select(static pawn => (pawn.Body.Locomotion, pawn.Locomotion.FaceDirection))];
        IEnumerator moving = Move.Play(scene);
        using var end = (IDisposable)moving;
        try
        {
            foreach ((Locomotion legs, _) in before) legs.KeepsFace = true;
            while (moving.MoveNext()) yield return null;
        }
        finally
        {
            foreach ((Locomotion legs, FaceDirection looks) in before) (legs.KeepsFace, legs.FaceDirection) = (false, looks);
        }
    }
}

/// <summary>Hides an actor at once. He can enter again, unchanged.</summary>
public sealed record DestroyActor(Role Who) : ActorPrompt(Who)
{
    protected override void Do(CutscenePlayback scene, CutscenePawn pawn) => pawn.Hide();
}

/// <summary>Turns an actor to one side, or round if no side is given.</summary>
public sealed record SetFaceDirection(Role Who, FaceDirection? Looks) : ActorPrompt(Who)
{
    protected override void Do(CutscenePlayback scene, CutscenePawn pawn) =>
        pawn.Locomotion.FaceDirection = Looks ?? pawn.Locomotion.FaceDirection.Opposite();
}

/// <summary>Turns an actor to another one.</summary>
public sealed record TurnToActor(Role Who, Role Other) : ActorPrompt(Who)
{
    protected override void Do(CutscenePlayback scene, CutscenePawn pawn)
    {
        if (Other.OnStage(scene) is [{ } other, ..]) pawn.Locomotion.FaceToward(other.Locomotion.Position);
    }
}

/// <summary>Makes an actor sit, sleep or stand up.</summary>
public sealed record SetPosture(Role Who, Posture Posture) : ActorPrompt(Who)
{
    protected override void Do(CutscenePlayback scene, CutscenePawn pawn) => pawn.Body.Animation.Posture = Posture;
}

/// <summary>Sets an actor's facial expression until he speaks again. Surprise and joy end sooner.</summary>
public sealed record SetExpression(Role Who, Face Face) : ActorPrompt(Who)
{
    protected override void Do(CutscenePlayback scene, CutscenePawn pawn)
    {
        pawn.Transform.Get<PersonFigure>()?.Face = Face;
        scene.Feel(pawn, Face);
    }
}

/// <summary>Changes an actor's look, such as his clothes.</summary>
public sealed record SetLook(Role Who, string Look) : ActorPrompt(Who)
{
    protected override void Do(CutscenePlayback scene, CutscenePawn pawn) => pawn.Wear(Look);
}

/// <summary>Changes the name that the player reads for an actor.</summary>
public sealed record SetName(Role Who, string Name) : ActorPrompt(Who)
{
    protected override void Do(CutscenePlayback scene, CutscenePawn pawn) => pawn.Name = Name;
}

/// <summary>Makes an actor speak in a video call.</summary>
public sealed record BeOnTelephone(Role Who, bool IsTooNear) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback scene)
    {
        Who.Enter(scene)?.Telephone(IsTooNear);
        yield return VideoCall.Prepare(Stage.Current.Pictures);
    }
}

/// <summary>Leaves an actor where he is after the cutscene.</summary>
public sealed record StayAfterwards(Role Who) : ActorPrompt(Who)
{
    protected override void Do(CutscenePlayback scene, CutscenePawn pawn) => pawn.AfterFinish = AfterFinishMode.KeepUntilRefreshScene;
}

/// <summary>Plays an animation clip from <c>moves.json</c>, such as waving, to its end.</summary>
public sealed record PlayClip(Role Who, string Clip) : ActorNode(Who)
{
    // Upper limit, including the time to draw the clip's pictures.
    private const float LongestSeconds = 8;

    protected override IEnumerator Act(CutscenePlayback scene, CutscenePawn pawn)
    {
        if (pawn.Transform.Get<PersonFigure>() is not { } figure) yield break; // a goose has no clips

        if (GLOBAL.PersonPictures.GetAnimationSet(figure.Person).Clips.ContainsKey(Clip)) figure.Clip = Clip;
        else Stage.Current.Log.Error($"{pawn.Name} has no animation clip \"{Clip}\".");
        double latest = Stage.Current.Now + LongestSeconds;
        while (figure.Clip == Clip && Stage.Current.Now < latest) yield return null;
    }
}

/// <summary>Plays the animation of working hands for a while. A goose honks instead.</summary>
public sealed record BeBusy(Role Who, float Seconds) : ActorNode(Who)
{
    protected override IEnumerator Act(CutscenePlayback scene, CutscenePawn pawn)
    {
        IFigure? figure = pawn.Transform.Get<PersonFigure>() ?? (IFigure?)pawn.Transform.Get<GooseFigure>();
        try
        {
            figure?.IsActing = true;
            for (float passed = 0; passed < Seconds; passed += Stage.Current.DeltaSeconds) yield return null;
        }
        finally
        {
            figure?.IsActing = false;
        }
    }
}

/// <summary>Shows a bubble over an actor's head, as if he wanted to talk.</summary>
public sealed record ShowEmoticon(Role Who) : ActorNode(Who)
{
    private const float ShownSeconds = 1.2f;

    protected override IEnumerator Act(CutscenePlayback scene, CutscenePawn pawn)
    {
        EmoticonHandler emoticon = pawn.Body.Emoticon;
        try
        {
            emoticon.Show();
            for (float passed = 0; passed < ShownSeconds; passed += Stage.Current.DeltaSeconds) yield return null;
        }
        finally
        {
            emoticon.Clear();
        }
    }
}
