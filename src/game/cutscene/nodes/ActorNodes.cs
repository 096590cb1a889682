using System.Collections;
using System.Numerics;
using actor;
using core;
using dialog;
using pawn;

namespace cutscene;

/// <summary>
/// Base class of steps in which an actor does something that takes time. For <c>everybody</c>, all actors do it in parallel, so
/// <see cref="PlayActor"/> may only yield null. Instead of yielding another coroutine, such as a walk, it advances that one itself.
/// Actors who haven't appeared in the cutscene yet are skipped.
/// </summary>
public abstract record ActorNode(Role Actor) : CutsceneNode
{
    public sealed override IEnumerator Play(CutscenePlayback playback)
    {
        List<IEnumerator> coroutines = [.. Actor.FindPawns(playback).Select(pawn => PlayActor(playback, pawn))];
        try
        {
            while (true)
            {
                coroutines.RemoveAll(static coroutine => !coroutine.MoveNext());
                if (coroutines.Count == 0) break;

                yield return null;
            }
        }
        finally
        {
            foreach (IEnumerator coroutine in coroutines) (coroutine as IDisposable)?.Dispose();
        }
    }

    protected abstract IEnumerator PlayActor(CutscenePlayback playback, CutscenePawn pawn);
}

/// <summary>Base class of steps in which an actor does something at once.</summary>
public abstract record InstantActorNode(Role Actor) : InstantNode
{
    protected sealed override void Execute(CutscenePlayback playback)
    {
        foreach (CutscenePawn pawn in Actor.FindPawns(playback)) Execute(playback, pawn);
    }

    protected abstract void Execute(CutscenePlayback playback, CutscenePawn pawn);
}

/// <summary>Places an actor at a spot.</summary>
public sealed record SpawnActor(Role Actor, Spot Spot, FaceDirection? Direction = null) : InstantNode, IAtSpot
{
    protected override void Execute(CutscenePlayback playback)
    {
        if (Actor.Enter(playback) is not { } pawn) return;

        StagePlacement placement = Spot.Find(playback, pawn);
        pawn.Place(placement with { Direction = Direction ?? placement.Direction });
    }
}

/// <summary>An actor enters, and may walk on to a spot.</summary>
public sealed record ComeOnStage(Role Actor, Exit From, Spot? To = null, float SpeedFactor = 1) : CutsceneNode, IPlaceDependent
{
    public string? Validate(CutscenePlace place) => From.Validate(place) ?? To?.Validate(place);

    public override IEnumerator Play(CutscenePlayback playback)
    {
        if (Actor.Enter(playback) is not { } pawn) yield break;

        Vector2 goal = To?.Find(playback, pawn).Position ?? GLOBAL.Player.Position;
        (Vector2 inside, Vector2 outside) = From.Find(goal);
        pawn.Place(new StagePlacement(outside));
        yield return pawn.Walk(To?.Find(playback, pawn) ?? new StagePlacement(inside), SpeedFactor);
    }
}

/// <summary>An actor walks or runs to a spot.</summary>
public sealed record MoveActor(Role Actor, Spot Spot, float SpeedFactor = 1) : ActorNode(Actor), IAtSpot
{
    /// <summary>Speed factor for running.</summary>
    public const float RunSpeedFactor = 1.8f;

    protected override IEnumerator PlayActor(CutscenePlayback playback, CutscenePawn pawn) =>
        pawn.Walk(Spot.Find(playback, pawn), SpeedFactor);
}

/// <summary>An actor hops to a spot.</summary>
public sealed record HopActor(Role Actor, Spot Spot) : ActorNode(Actor), IAtSpot
{
    // Height of a hop in world units.
    private const float HopHeight = 0.45f;
    private const float HopsPerSecond = 2.6f;

    protected override IEnumerator PlayActor(CutscenePlayback playback, CutscenePawn pawn)
    {
        IEnumerator walk = pawn.Walk(Spot.Find(playback, pawn), MoveActor.RunSpeedFactor);
        PersonFigure? figure = pawn.Transform.Get<PersonFigure>();
        double start = Stage.Current.Now;
        using (walk as IDisposable)
        {
            while (walk.MoveNext())
            {
                float hops = (float)(Stage.Current.Now - start) * HopsPerSecond;
                figure?.Lift = HopHeight * MathF.Abs(MathF.Sin(hops * MathF.PI));
                yield return null;
            }
        }
    }
}

/// <summary>An actor walks off the stage. He can enter again.</summary>
public sealed record LeaveStage(Role Actor, Exit To, float SpeedFactor = 1) : ActorNode(Actor), IPlaceDependent
{
    public string? Validate(CutscenePlace place) => To.Validate(place);

    protected override IEnumerator PlayActor(CutscenePlayback playback, CutscenePawn pawn)
    {
        (Vector2 inside, Vector2 outside) = To.Find(pawn.Locomotion.Position);
        IEnumerator walk = pawn.Walk(new StagePlacement(inside), SpeedFactor, beyond: outside);
        using (walk as IDisposable)
        {
            while (walk.MoveNext()) yield return null;
        }
        if (pawn.IsOnStage) pawn.Hide();
    }
}

/// <summary>Plays a movement without turning the actor round, so he walks backwards.</summary>
public sealed record Backwards(ActorNode Move) : CutsceneNode, IPlaceDependent
{
    public override IEnumerable<CutsceneNode> ChildNodes => [Move];

    public string? Validate(CutscenePlace place) => (Move as IPlaceDependent)?.Validate(place);

    public override IEnumerator Play(CutscenePlayback playback)
    {
        (Locomotion Locomotion, FaceDirection Direction)[] actors =
            [.. Move.Actor.FindPawns(playback).Select(static pawn => (pawn.Body.Locomotion, pawn.Locomotion.FaceDirection))];
        IEnumerator movement = Move.Play(playback);
        using var cancellation = (IDisposable)movement; // if this step is stopped
        try
        {
            foreach ((Locomotion locomotion, _) in actors) locomotion.KeepsFacing = true;
            while (movement.MoveNext()) yield return null;
        }
        finally
        {
            foreach ((Locomotion locomotion, FaceDirection direction) in actors)
            {
                locomotion.KeepsFacing = false;
                locomotion.FaceDirection = direction;
            }
        }
    }
}

/// <summary>Hides an actor at once. He can enter again, unchanged.</summary>
public sealed record DestroyActor(Role Actor) : InstantActorNode(Actor)
{
    protected override void Execute(CutscenePlayback playback, CutscenePawn pawn) => pawn.Hide();
}

/// <summary>Turns an actor to one side, or round if no side is given.</summary>
public sealed record SetFaceDirection(Role Actor, FaceDirection? Direction) : InstantActorNode(Actor)
{
    protected override void Execute(CutscenePlayback playback, CutscenePawn pawn) =>
        pawn.Locomotion.FaceDirection = Direction ?? pawn.Locomotion.FaceDirection.Opposite();
}

/// <summary>Turns an actor to another one.</summary>
public sealed record TurnToActor(Role Actor, Role Target) : InstantActorNode(Actor)
{
    protected override void Execute(CutscenePlayback playback, CutscenePawn pawn)
    {
        if (Target.FindPawns(playback) is [{ } target, ..]) pawn.Locomotion.FaceToward(target.Locomotion.Position);
    }
}

/// <summary>Makes an actor sit, sleep or stand up.</summary>
public sealed record SetPosture(Role Actor, Posture Posture) : InstantActorNode(Actor)
{
    protected override void Execute(CutscenePlayback playback, CutscenePawn pawn) => pawn.Body.Animation.Posture = Posture;
}

/// <summary>Sets an actor's facial expression until he speaks again. Surprise and joy end sooner.</summary>
public sealed record SetExpression(Role Actor, Face Face) : InstantActorNode(Actor)
{
    protected override void Execute(CutscenePlayback playback, CutscenePawn pawn)
    {
        pawn.Transform.Get<PersonFigure>()?.Face = Face;
        playback.RegisterFace(pawn, Face);
    }
}

/// <summary>Changes an actor's look, such as his clothes.</summary>
public sealed record SetLook(Role Actor, string Look) : InstantActorNode(Actor)
{
    protected override void Execute(CutscenePlayback playback, CutscenePawn pawn) => pawn.SetLook(Look);
}

/// <summary>Changes the name that the player reads for an actor.</summary>
public sealed record SetName(Role Actor, string Name) : InstantActorNode(Actor)
{
    protected override void Execute(CutscenePlayback playback, CutscenePawn pawn) => pawn.Name = Name;
}

/// <summary>Makes an actor speak in a video call.</summary>
public sealed record JoinVideoCall(Role Actor, bool IsPhoneAtEar) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback)
    {
        Actor.Enter(playback)?.JoinVideoCall(IsPhoneAtEar);
        yield return VideoCall.Prepare(Stage.Current.Pictures);
    }
}

/// <summary>Leaves a villager where he is after the cutscene, until the player leaves the place.</summary>
public sealed record StayAfterwards(Role Actor) : InstantActorNode(Actor)
{
    protected override void Execute(CutscenePlayback playback, CutscenePawn pawn) =>
        pawn.AfterFinish = AfterFinishMode.KeepUntilRefreshScene;
}

/// <summary>Plays an animation clip from <c>moves.json</c>, such as waving, to its end.</summary>
public sealed record PlayClip(Role Actor, string Clip) : ActorNode(Actor)
{
    // Upper limit, including the time to draw the clip's pictures.
    private const float MaxSeconds = 8;

    protected override IEnumerator PlayActor(CutscenePlayback playback, CutscenePawn pawn)
    {
        if (pawn.Transform.Get<PersonFigure>() is not { } figure) yield break; // a goose has no clips

        if (GLOBAL.PersonPictures.GetAnimationSet(figure.Person).Clips.ContainsKey(Clip)) figure.Clip = Clip;
        else Stage.Current.Log.Error($"{pawn.Name} has no animation clip \"{Clip}\".");
        double deadline = Stage.Current.Now + MaxSeconds;
        while (figure.Clip == Clip && Stage.Current.Now < deadline) yield return null;
    }
}

/// <summary>Plays the animation of working hands for a while. A goose honks instead.</summary>
public sealed record BeBusy(Role Actor, float Seconds) : ActorNode(Actor)
{
    protected override IEnumerator PlayActor(CutscenePlayback playback, CutscenePawn pawn)
    {
        IFigure? figure = pawn.Transform.Get<PersonFigure>() ?? (IFigure?)pawn.Transform.Get<GooseFigure>();
        try
        {
            figure?.IsWorking = true;
            for (float passed = 0; passed < Seconds; passed += Stage.Current.DeltaSeconds) yield return null;
        }
        finally
        {
            figure?.IsWorking = false;
        }
    }
}

/// <summary>Shows a bubble over an actor's head, as if he wanted to talk.</summary>
public sealed record ShowEmoticon(Role Actor) : ActorNode(Actor)
{
    private const float ShownSeconds = 1.2f;

    protected override IEnumerator PlayActor(CutscenePlayback playback, CutscenePawn pawn)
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
