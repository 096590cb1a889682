using System.Collections;
using System.Numerics;
using actor;
using core;
using environment;

namespace cutscene;

/// <summary>Places a prop at a spot. At a seat, it is drawn behind the seated actor.</summary>
public sealed record SpawnObject(StageProp Prop, Spot Spot) : InstantNode, IAtSpot
{
    private static readonly Vector2 s_seatOffset = new(0, 0.02f);

    protected override void Execute(CutscenePlayback playback)
    {
        StagePlacement placement = Spot.Find(playback);
        Vector2 offset = placement.Posture == Posture.Stand ? default : s_seatOffset;
        playback.Pawns.Props.Place(Prop, placement.Position + offset, placement.Lift);
    }
}

/// <summary>Places several copies of a prop in a row between two spots.</summary>
public sealed record SpawnRow(int Count, StageProp Prop, Spot First, Spot Last) : InstantNode, IPlaceDependent
{
    public string? Validate(CutscenePlace place) => First.Validate(place) ?? Last.Validate(place);

    protected override void Execute(CutscenePlayback playback)
    {
        StagePlacement first = First.Find(playback), last = Last.Find(playback);
        for (int i = 0; i < Count; i++)
        {
            Vector2 position = Vector2.Lerp(first.Position, last.Position, i / MathF.Max(1, Count - 1));
            playback.Pawns.Props.Place(Prop, position, first.Lift);
        }
    }
}

/// <summary>Places a copy of a prop over each object of the place that has this picture.</summary>
public sealed record CoverObjects(StageProp Prop, Picture CoveredPicture) : InstantNode, IPlaceDependent
{
    // Moves the prop forward, so that it is drawn in front of the covered object, and up by as much, so that it stays over it.
    private const float DepthOffset = 0.02f;

    public string? Validate(CutscenePlace place) => FaultOf(place.Data, CoveredPicture);

    internal static string? FaultOf(SceneData place, Picture picture) =>
        place.layout?.things.Any(placeObject => placeObject.picture == picture) == true
            ? null
            : $"{place} has nothing that looks like {picture}";

    protected override void Execute(CutscenePlayback playback)
    {
        foreach (PlaceObject placeObject in GLOBAL.CurrentScene.layout?.things ?? [])
        {
            if (placeObject.picture != CoveredPicture) continue;

            Vector2 foot = placeObject.Foot - new Vector2(0, DepthOffset);
            playback.Pawns.Props.Place(Prop, foot, lift: placeObject.lift / WorldDrawable.DrawingUnits + DepthOffset);
        }
    }
}

/// <summary>Hides all objects of the place that have this picture, until the cutscene has ended.</summary>
public sealed record HideObjects(Picture Picture) : InstantNode, IPlaceDependent
{
    public string? Validate(CutscenePlace place) => CoverObjects.FaultOf(place.Data, Picture);

    protected override void Execute(CutscenePlayback playback) => playback.Pawns.Props.HideObjects(Picture);
}

/// <summary>Hides all objects near a spot, such as a table and its chairs, until the cutscene has ended.</summary>
public sealed record HideObjectsNear(Spot Spot) : InstantNode, IAtSpot
{
    protected override void Execute(CutscenePlayback playback) => playback.Pawns.Props.HideObjectsNear(Spot.Find(playback).Position);
}

/// <summary>
/// Moves a prop from right to left behind the rearmost row of some objects, as if a hidden person carried it over his head.
/// </summary>
public sealed record PassBehind(StageProp Prop, Picture CoveringPicture) : CutsceneNode, IPlaceDependent
{
    private const float Speed = 2.1f;

    // Draws the prop behind the objects.
    private const float DepthOffset = 0.1f;

    // Height and duration of the nod at each step.
    private const float NodHeight = 0.07f, NodSeconds = 0.42f;

    // How far the foot of the prop is below the upper edge of the objects.
    private const float HiddenHeight = 0.95f;

    public string? Validate(CutscenePlace place) => CoverObjects.FaultOf(place.Data, CoveringPicture);

    public override IEnumerator Play(CutscenePlayback playback)
    {
        IReadOnlyList<PlaceObject> placeObjects = GLOBAL.CurrentScene.layout?.things ?? [];
        PlaceObject[] coveringObjects = [.. placeObjects.Where(placeObject => placeObject.picture == CoveringPicture)];
        if (coveringObjects.Length == 0) yield break;

        float rowY = coveringObjects.Max(static placeObject => placeObject.Foot.Y);
        PlaceObject[] rearmostRow = [.. coveringObjects.Where(placeObject => placeObject.Foot.Y == rowY)];
        float margin = (CoveringPicture.Bounds.Width / 2 + Prop.Picture.Bounds.Width) / WorldDrawable.DrawingUnits;
        float startX = rearmostRow.Max(static placeObject => placeObject.Foot.X) + margin;
        float endX = rearmostRow.Min(static placeObject => placeObject.Foot.X) - margin;
        float footY = rowY + DepthOffset;
        float height = -CoveringPicture.Bounds.Y / WorldDrawable.DrawingUnits - HiddenHeight;
        StagePropObject propObject = playback.Pawns.Props.Add(Prop);
        for (float x = startX; x > endX; x -= Speed * Stage.Current.DeltaSeconds)
        {
            float seconds = (startX - x) / Speed;
            float nod = NodHeight * MathF.Abs(MathF.Sin(seconds / NodSeconds * MathF.PI));
            propObject.PlaceOnGround(new Vector2(x, footY), height + nod);
            yield return null;
        }
        playback.Pawns.Props.Remove(Prop);
    }
}

/// <summary>Gives an actor a prop: beside him, in his hand or on his head.</summary>
public sealed record HoldProp(Role Actor, StageProp Prop, Carrying Carrying) : InstantActorNode(Actor)
{
    protected override void Execute(CutscenePlayback playback, CutscenePawn pawn) => playback.Pawns.Props.GiveTo(Prop, pawn, Carrying);
}

/// <summary>
/// An actor drops a prop, which bounces to a spot. No <see cref="ActorNode"/>, since it waits for another coroutine.
/// </summary>
public sealed record DropProp(Role Actor, StageProp Prop, Spot Spot) : CutsceneNode, IAtSpot
{
    public override IEnumerator Play(CutscenePlayback playback)
    {
        if (Actor.FindPawns(playback) is not [{ } holder, ..]) yield break;

        yield return playback.Pawns.Props.Drop(Prop, holder, Spot.Find(playback, holder));
    }
}

/// <summary>Slides a prop over the ground to a spot. Does nothing if the prop doesn't stand anywhere.</summary>
public sealed record SlideProp(StageProp Prop, Spot Spot) : CutsceneNode, IAtSpot
{
    public override IEnumerator Play(CutscenePlayback playback) => playback.Pawns.Props.Slide(Prop, Spot.Find(playback).Position);
}

/// <summary>An actor sits on a prop and rolls to a spot. Slow by default, so that he can do it asleep.</summary>
public sealed record RideProp(Role Actor, StageProp Prop, Spot Spot, float SpeedFactor = 1) : ActorNode(Actor), IAtSpot
{
    /// <summary>Speed factor for an actor who is awake.</summary>
    public const float RaceSpeedFactor = 7;

    private const float Speed = 1.5f;

    // Position of the seated actor, relative to the foot of the prop, which hides his feet: behind its middle, and above the ground.
    private static readonly Vector2 s_seatOffset = new(0.35f, 0.25f);

    protected override IEnumerator PlayActor(CutscenePlayback playback, CutscenePawn pawn)
    {
        StagePropObject propObject = playback.Pawns.Props.FindOrAddFree(Prop);
        Vector2 from = propObject.Object.Position2D;
        Vector2 to = Spot.Find(playback, pawn).Position;
        FaceDirection direction = Facings.IsRightward(from, to);
        Vector2 seatOffset = s_seatOffset with { X = -direction.ToVector().X * s_seatOffset.X };
        float seconds = Vector2.Distance(from, to) / Speed / SpeedFactor;
        for (float passed = 0; passed < seconds; passed += Stage.Current.DeltaSeconds)
        {
            Roll(Vector2.Lerp(from, to, passed / seconds));
            yield return null;
        }
        Roll(to);

        void Roll(Vector2 foot)
        {
            propObject.PlaceOnGround(foot);
            pawn.Place(new StagePlacement(foot + seatOffset, direction, Posture.SitSide));
        }
    }
}

/// <summary>An actor pushes a prop to a spot.</summary>
public sealed record PushProp(Role Actor, StageProp Prop, Spot Spot) : ActorNode(Actor), IAtSpot
{
    private const float SpeedFactor = 0.7f, ArmLength = 0.3f;

    // Draws the prop in front of the actor's hands.
    private const float DepthOffset = 0.02f;

    protected override IEnumerator PlayActor(CutscenePlayback playback, CutscenePawn pawn)
    {
        StagePropObject propObject = playback.Pawns.Props.FindOrAddFree(Prop);
        float length = Prop.Picture.Bounds.Right / WorldDrawable.DrawingUnits + ArmLength; // the handle is drawn on the right
        IEnumerator walk = pawn.Walk(Spot.Find(playback, pawn), SpeedFactor);
        using var cancellation = walk as IDisposable; // if this step is stopped
        while (walk.MoveNext())
        {
            Roll();
            yield return null;
        }
        Roll();

        void Roll()
        {
            float directionX = pawn.Locomotion.FaceDirection.ToVector().X;
            propObject.IsMirrored = directionX > 0;
            propObject.PlaceOnGround(pawn.Locomotion.Position + new Vector2(directionX * length, -DepthOffset));
        }
    }
}

/// <summary>
/// An actor gives a prop to another one. No <see cref="ActorNode"/>, since it waits for another coroutine.
/// </summary>
public sealed record GiveProp(Role Actor, StageProp Prop, Role Receiver) : CutsceneNode
{
    /// <summary>Whether the receiver goes on holding the prop. If not, he puts it away.</summary>
    public bool IsKept { get; init; }

    public override IEnumerator Play(CutscenePlayback playback)
    {
        if (Actor.FindPawns(playback) is [{ } giver, ..] && Receiver.FindPawns(playback) is [{ } receiver, ..])
        {
            yield return playback.Pawns.Props.Pass(Prop, giver, receiver, IsKept);
        }
    }
}

/// <summary>Changes all copies of a prop into another one.</summary>
public sealed record ChangeProp(StageProp Prop, StageProp NewProp) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => playback.Pawns.Props.Change(Prop, NewProp);
}

/// <summary>
/// Shows a prop large in the middle of the screen, until <see cref="RemoveProp"/>, the next large one, or the end of the cutscene.
/// </summary>
public sealed record ShowPropLarge(StageProp Prop) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => playback.Pawns.Props.ShowLarge(Prop);
}

/// <summary>Removes all copies of a prop.</summary>
public sealed record RemoveProp(StageProp Prop) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => playback.Pawns.Props.Remove(Prop);
}
