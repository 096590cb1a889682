using System.Collections;
using System.Numerics;
using actor;
using core;
using environment;

namespace cutscene;

/// <summary>Places a prop at a spot. At a seat, it is drawn behind the seated actor.</summary>
public sealed record SpawnObject(StageProp What, Spot Where) : PromptNode, IAtSpot
{
    private static readonly Vector2 s_behind = new(0, 0.02f);

    protected override void Do(CutscenePlayback scene)
    {
        StagePlace place = Where.Find(scene);
        scene.Pawns.Things.Put(What, place.Posture == Posture.Stand ? place.At : place.At + s_behind, place.Lift);
    }
}

/// <summary>Places several copies of a prop in a row between two spots.</summary>
public sealed record SpawnRow(int Count, StageProp What, Spot First, Spot Last) : PromptNode, IStaged
{
    public string? Validate(Setting set) => First.Validate(set) ?? Last.Validate(set);

    protected override void Do(CutscenePlayback scene)
    {
        StagePlace first = First.Find(scene), last = Last.Find(scene);
        for (int i = 0; i < Count; i++)
        {
            scene.Pawns.Things.Put(What, Vector2.Lerp(first.At, last.At, i / MathF.Max(1, Count - 1)), first.Lift);
        }
    }
}

/// <summary>Places a copy of a prop over each object of the place that has this picture.</summary>
public sealed record CoverThings(StageProp What, Picture Below) : PromptNode, IStaged
{
    // Draws the prop in front of the object that it covers.
    private const float Before = 0.02f;

    public string? Validate(Setting set) => FaultOf(set.Place, Below);

    internal static string? FaultOf(SceneData place, Picture picture) =>
        place.layout?.things.Any(thing => thing.picture == picture) == true ? null : $"{place} has nothing that looks like {picture}";

    protected override void Do(CutscenePlayback scene)
    {
        foreach (PlaceObject thing in GLOBAL.CurrentScene.layout?.things ?? [])
        {
            if (thing.picture != Below) continue;
            Vector2 foot = thing.Foot - new Vector2(0, Before);
            scene.Pawns.Things.Put(What, foot, lift: thing.lift / WorldDrawable.DrawingUnits + Before);
        }
    }
}

/// <summary>Hides all objects of the place that have this picture, until the cutscene has ended.</summary>
public sealed record PutAway(Picture What) : PromptNode, IStaged
{
    public string? Validate(Setting set) => CoverThings.FaultOf(set.Place, What);

    protected override void Do(CutscenePlayback scene) => scene.Pawns.Things.HideObjects(What);
}

/// <summary>Hides all objects near a spot, such as a table and its chairs, until the cutscene has ended.</summary>
public sealed record PutAwayNear(Spot Where) : PromptNode, IAtSpot
{
    protected override void Do(CutscenePlayback scene) => scene.Pawns.Things.HideObjects(Where.Find(scene).At);
}

/// <summary>
/// Moves a prop from right to left behind the rearmost row of some objects, as if a hidden person carried it over his head.
/// </summary>
public sealed record PassBehind(StageProp What, Picture Before) : CutsceneNode, IStaged
{
    private const float Pace = 2.1f, Behind = 0.1f;

    // Height and duration of the nod at each step.
    private const float NodHeight = 0.07f, NodSeconds = 0.42f;

    // How far the foot of the prop is below the upper edge of the objects.
    private const float Sunk = 0.95f;

    public string? Validate(Setting set) => CoverThings.FaultOf(set.Place, Before);

    public override IEnumerator Play(CutscenePlayback scene)
    {
        PlaceObject[] all = [.. (GLOBAL.CurrentScene.layout?.things ?? []).Where(thing => thing.picture == Before)];
        if (all.Length == 0) yield break;

        float y = all.Max(static thing => thing.at.Y), half = Before.Bounds.Width / 2 + What.Picture.Bounds.Width;
        PlaceObject[] row = [.. all.Where(thing => thing.at.Y == y)];
        float from = (row.Max(static thing => thing.at.X) + half) / WorldDrawable.DrawingUnits;
        float to = (row.Min(static thing => thing.at.X) - half) / WorldDrawable.DrawingUnits;
        float foot = y / WorldDrawable.DrawingUnits + Behind, height = -Before.Bounds.Y / WorldDrawable.DrawingUnits - Sunk;
        StagePropObject thing = scene.Pawns.Things.Add(What);
        for (float x = from; x > to; x -= Pace * Stage.Current.DeltaSeconds)
        {
            float nod = NodHeight * MathF.Abs(MathF.Sin((from - x) / Pace / NodSeconds * MathF.PI));
            thing.Stand(new Vector2(x, foot), height + nod);
            yield return null;
        }
        scene.Pawns.Things.Remove(What);
    }
}

/// <summary>Gives an actor a prop: beside him, in his hand or on his head.</summary>
public sealed record HoldObject(Role Who, StageProp What, Carrying How) : ActorPrompt(Who)
{
    protected override void Do(CutscenePlayback scene, CutscenePawn pawn) => scene.Pawns.Things.Hold(What, pawn, How);
}

/// <summary>An actor drops a prop, which bounces to a spot.</summary>
public sealed record DropObject(Role Who, StageProp What, Spot Where) : CutsceneNode, IAtSpot
{
    public override IEnumerator Play(CutscenePlayback scene)
    {
        if (Who.OnStage(scene) is [{ } owner, ..]) yield return scene.Pawns.Things.Drop(What, owner, Where.Find(scene, owner));
    }
}

/// <summary>Slides a prop over the ground to a spot.</summary>
public sealed record SlideObject(StageProp What, Spot Where) : CutsceneNode, IAtSpot
{
    public override IEnumerator Play(CutscenePlayback scene) => scene.Pawns.Things.Slide(What, Where.Find(scene).At);
}

/// <summary>An actor sits on a prop and rolls to a spot. Slow by default, so that he can do it asleep.</summary>
public sealed record RideObject(Role Who, StageProp What, Spot Where, float Haste = 1) : ActorNode(Who), IAtSpot
{
    /// <summary>Speed factor for an actor who is awake.</summary>
    public const float Race = 7;

    private const float Speed = 1.5f;

    // Position of the seated actor, relative to the foot of the prop, which hides his feet.
    private static readonly Vector2 s_saddle = new(0.35f, 0.25f);

    protected override IEnumerator Act(CutscenePlayback scene, CutscenePawn pawn)
    {
        StagePropObject thing = scene.Pawns.Things.FindFree(What);
        Vector2 from = thing.Object.Foot, to = Where.Find(scene, pawn).At;
        FaceDirection way = Facings.IsRightward(from, to);
        Vector2 saddle = s_saddle with { X = -way.ToVector().X * s_saddle.X };
        float seconds = Vector2.Distance(from, to) / Speed / Haste;
        for (float passed = 0; passed < seconds; passed += Stage.Current.DeltaSeconds)
        {
            Roll(Vector2.Lerp(from, to, passed / seconds));
            yield return null;
        }
        Roll(to);

        void Roll(Vector2 foot)
        {
            thing.Stand(foot);
            pawn.Place(new StagePlace(foot + saddle, way, Posture.SitSide));
        }
    }
}

/// <summary>An actor pushes a prop to a spot.</summary>
public sealed record PushObject(Role Who, StageProp What, Spot Where) : ActorNode(Who), IAtSpot
{
    private const float Haste = 0.7f, ArmLength = 0.3f;

    // Draws the prop in front of the actor's hands.
    private const float Before = 0.02f;

    protected override IEnumerator Act(CutscenePlayback scene, CutscenePawn pawn)
    {
        StagePropObject thing = scene.Pawns.Things.FindFree(What);
        float length = What.Picture.Bounds.Right / WorldDrawable.DrawingUnits + ArmLength; // the handle is drawn on the right
        IEnumerator walk = pawn.Walk(Where.Find(scene, pawn), Haste);
        using var end = walk as IDisposable;
        while (walk.MoveNext())
        {
            Roll();
            yield return null;
        }
        Roll();

        void Roll()
        {
            float way = pawn.Locomotion.FaceDirection.ToVector().X;
            thing.IsMirrored = way > 0;
            thing.Stand(pawn.Locomotion.Position + new Vector2(way * length, -Before));
        }
    }
}

/// <summary>An actor gives a prop to another one, who puts it away.</summary>
public sealed record GiveObject(Role Who, StageProp What, Role Receiver) : CutsceneNode
{
    /// <summary>Whether the receiver goes on holding the prop instead.</summary>
    public bool IsKept { get; init; }

    public override IEnumerator Play(CutscenePlayback scene)
    {
        if (Who.OnStage(scene) is [{ } giver, ..] && Receiver.OnStage(scene) is [{ } receiver, ..])
        {
            yield return scene.Pawns.Things.Give(What, giver, receiver, IsKept);
        }
    }
}

/// <summary>Changes the picture of a prop.</summary>
public sealed record ChangeObject(StageProp What, StageProp Next) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => scene.Pawns.Things.Change(What, Next);
}

/// <summary>Shows a prop large in the middle of the screen.</summary>
public sealed record ShowObjectLarge(StageProp What) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => scene.Pawns.Things.ShowLarge(What);
}

/// <summary>Removes a prop.</summary>
public sealed record RemoveObject(StageProp What) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => scene.Pawns.Things.Remove(What);
}
