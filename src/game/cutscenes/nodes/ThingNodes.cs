using System.Collections;
using System.Numerics;
using actor;
using core;
using environment;

namespace cutscene;

/// <summary>A thing stands somewhere; a chair right behind whoever sits there.</summary>
public sealed record SpawnObject(StageProp What, Spot Where) : PromptNode, IAtSpot
{
    private static readonly Vector2 s_behind = new(0, 0.02f);

    protected override void Do(Performance scene)
    {
        StagePlace place = Where.Find(scene);
        scene.Pawns.Things.Put(What, place.Posture == Posture.Stand ? place.At : place.At + s_behind, place.Lift);
    }
}

/// <summary>Many of a kind, in a row from one spot to another.</summary>
public sealed record SpawnRow(int Count, StageProp What, Spot First, Spot Last) : PromptNode, IStaged
{
    public string? FaultIn(Setting set) => First.FaultIn(set) ?? Last.FaultIn(set);

    protected override void Do(Performance scene)
    {
        StagePlace first = First.Find(scene), last = Last.Find(scene);
        for (int i = 0; i < Count; i++)
        {
            scene.Pawns.Things.Put(What, Vector2.Lerp(first.At, last.At, i / MathF.Max(1, Count - 1)), first.Lift);
        }
    }
}

/// <summary>It lies over everything in the place that looks like this: a coach is seen through the windows.</summary>
public sealed record CoverThings(StageProp What, Picture Below) : PromptNode, IStaged
{
    // Just before what it covers.
    private const float Before = 0.02f;

    public string? FaultIn(Setting set) => FaultOf(set.Place, Below);

    internal static string? FaultOf(SceneData place, Picture picture) =>
        place.layout?.things.Any(thing => thing.picture == picture) == true ? null : $"{place} has nothing that looks like {picture}";

    protected override void Do(Performance scene)
    {
        foreach (PlaceThing thing in GLOBAL.CurrentScene.layout?.things ?? [])
        {
            if (thing.picture != Below) continue;
            Vector2 foot = thing.Foot - new Vector2(0, Before);
            scene.Pawns.Things.Put(What, foot, lift: thing.lift / Thing.DrawingUnits + Before);
        }
    }
}

/// <summary>All that looks like this in the place is out of the way, until the scene is over.</summary>
public sealed record PutAway(Picture What) : PromptNode, IStaged
{
    public string? FaultIn(Setting set) => CoverThings.FaultOf(set.Place, What);

    protected override void Do(Performance scene) => scene.Pawns.Things.PutAway(What);
}

/// <summary>The same with a table and its chairs.</summary>
public sealed record PutAwayNear(Spot Where) : PromptNode, IAtSpot
{
    protected override void Do(Performance scene) => scene.Pawns.Things.PutAway(Where.Find(scene).At);
}

/// <summary>
/// Behind the farthest of these things somebody walks by, from the right to the left. All that is seen of him is what he carries
/// over his head.
/// </summary>
public sealed record PassBehind(StageProp What, Picture Before) : CutsceneNode, IStaged
{
    private const float Pace = 2.1f, Behind = 0.1f;

    // At each step it nods.
    private const float NodHeight = 0.07f, NodSeconds = 0.42f;

    // His head: this much of it is hidden.
    private const float Sunk = 0.95f;

    public string? FaultIn(Setting set) => CoverThings.FaultOf(set.Place, Before);

    public override IEnumerator Play(Performance scene)
    {
        PlaceThing[] all = [.. (GLOBAL.CurrentScene.layout?.things ?? []).Where(thing => thing.picture == Before)];
        if (all.Length == 0) yield break;

        float y = all.Max(static thing => thing.at.Y), half = Before.Bounds.Width / 2 + What.Picture.Bounds.Width;
        PlaceThing[] row = [.. all.Where(thing => thing.at.Y == y)];
        float from = (row.Max(static thing => thing.at.X) + half) / Thing.DrawingUnits;
        float to = (row.Min(static thing => thing.at.X) - half) / Thing.DrawingUnits;
        float foot = y / Thing.DrawingUnits + Behind, height = -Before.Bounds.Y / Thing.DrawingUnits - Sunk;
        StageThing thing = scene.Pawns.Things.Add(What);
        for (float x = from; x > to; x -= Pace * Stage.Current.DeltaSeconds)
        {
            float nod = NodHeight * MathF.Abs(MathF.Sin((from - x) / Pace / NodSeconds * MathF.PI));
            thing.Stand(new Vector2(x, foot), height + nod);
            yield return null;
        }
        scene.Pawns.Things.Remove(What);
    }
}

/// <summary>Somebody has a thing: it appears beside him, hangs down from his hand, or sits on his head.</summary>
public sealed record HoldObject(Role Who, StageProp What, Carrying How) : ActorPrompt(Who)
{
    protected override void Do(Performance scene, CutscenePawn pawn) => scene.Pawns.Things.Hold(What, pawn, How);
}

/// <summary>It slips from whoever has it, and bounces to a spot.</summary>
public sealed record DropObject(Role Who, StageProp What, Spot Where) : CutsceneNode, IAtSpot
{
    public override IEnumerator Play(Performance scene)
    {
        if (Who.OnStage(scene) is [{ } owner, ..]) yield return scene.Pawns.Things.Drop(What, owner, Where.Find(scene, owner));
    }
}

/// <summary>It moves over the ground to a spot, wherever it was.</summary>
public sealed record SlideObject(StageProp What, Spot Where) : CutsceneNode, IAtSpot
{
    public override IEnumerator Play(Performance scene) => scene.Pawns.Things.Slide(What, Where.Find(scene).At);
}

/// <summary>He sits on it and rolls to a spot, mostly slowly: nobody has to be awake for that.</summary>
public sealed record RideObject(Role Who, StageProp What, Spot Where, float Haste = 1) : ActorNode(Who), IAtSpot
{
    /// <summary>How much faster he is when he is awake.</summary>
    public const float Race = 7;

    private const float Speed = 1.5f;

    // From the foot of the thing: its saddle is behind its middle, and it hides his feet.
    private static readonly Vector2 s_saddle = new(0.35f, 0.25f);

    protected override IEnumerator Act(Performance scene, CutscenePawn pawn)
    {
        StageThing thing = scene.Pawns.Things.FindFree(What);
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

/// <summary>He walks to a spot behind it: its handle is in his hands.</summary>
public sealed record PushObject(Role Who, StageProp What, Spot Where) : ActorNode(Who), IAtSpot
{
    private const float Haste = 0.7f, ArmLength = 0.3f;

    // So it hides his hands.
    private const float Before = 0.02f;

    protected override IEnumerator Act(Performance scene, CutscenePawn pawn)
    {
        StageThing thing = scene.Pawns.Things.FindFree(What);
        float length = What.Picture.Bounds.Right / Thing.DrawingUnits + ArmLength; // its handle is drawn on the right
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

/// <summary>It goes from one to the other, who puts it away.</summary>
public sealed record GiveObject(Role Who, StageProp What, Role Receiver) : CutsceneNode
{
    /// <summary>Or he looks at it, and goes on holding it.</summary>
    public bool IsKept { get; init; }

    public override IEnumerator Play(Performance scene)
    {
        if (Who.OnStage(scene) is [{ } giver, ..] && Receiver.OnStage(scene) is [{ } receiver, ..])
        {
            yield return scene.Pawns.Things.Give(What, giver, receiver, IsKept);
        }
    }
}

/// <summary>It looks like this from now on, wherever it is.</summary>
public sealed record ChangeObject(StageProp What, StageProp Next) : PromptNode
{
    protected override void Do(Performance scene) => scene.Pawns.Things.Change(What, Next);
}

/// <summary>It is seen in the middle of the screen, over the room.</summary>
public sealed record ShowObjectLarge(StageProp What) : PromptNode
{
    protected override void Do(Performance scene) => scene.Pawns.Things.ShowLarge(What);
}

/// <summary>It is gone, wherever it was.</summary>
public sealed record RemoveObject(StageProp What) : PromptNode
{
    protected override void Do(Performance scene) => scene.Pawns.Things.Remove(What);
}
