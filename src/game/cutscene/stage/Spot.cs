using System.Numerics;
using actor;
using core;
using environment;
using rules;

namespace cutscene;

/// <summary>
/// A position in a script: at a named spot, beside an actor, before a door, or some steps away. Add new sentences to the table
/// below. Steps are read together with their verbs, in <see cref="ActorNodeReader"/>.
/// </summary>
public abstract record Spot
{
    private static readonly SentenceReader<Spot> s_sentences = new("spot",
        ("beside PERSON", static args => new SpotBeside(args.Get<Role>(0))),
        ("the door to PLACE", static args => new SpotAtDoor(args.Get<SceneData>(0))),
        ("NAME", static args => new NamedSpot(args[0]))); // last: any text can be a name

    public static Spot Parse(string text, ContentNames names) => s_sentences.Read(text, names);

    /// <summary>Explains to the author why the position doesn't exist in this place, or returns null.</summary>
    public virtual string? Validate(CutscenePlace place) => null;

    /// <summary>Finds the position for an actor.</summary>
    internal abstract StagePlacement Find(CutscenePlayback playback, CutscenePawn pawn);

    /// <summary>
    /// Finds the position for the player character, or for a prop. A prop has no position yet, so "beside" means the side that is
    /// nearer to the player character.
    /// </summary>
    internal StagePlacement Find(CutscenePlayback playback) => Find(playback, playback.Pawns.Spawn(GLOBAL.Player));

    /// <summary>Logs a fault in the script, and returns the actor's current position so that the cutscene goes on.</summary>
    protected static StagePlacement UseCurrentPosition(CutscenePawn pawn, string fault)
    {
        Stage.Current.Log.Error(fault);
        return new StagePlacement(pawn.Locomotion.Position);
    }
}

/// <summary>A spot that the cutscene or the place defines.</summary>
public sealed record NamedSpot(string Name) : Spot
{
    public override string? Validate(CutscenePlace place) => place.FindSpot(Name) is null ? $"{place.Data} has no spot \"{Name}\"" : null;

    internal override StagePlacement Find(CutscenePlayback playback, CutscenePawn pawn) =>
        playback.Place.FindSpot(Name) is { } spot
            ? new StagePlacement(spot.Foot, spot.looks, spot.posture, spot.lift / WorldDrawable.DrawingUnits)
            : UseCurrentPosition(pawn, Validate(playback.Place)!);
}

/// <summary>The nearer side of another actor, or the farther one if that is blocked. Faces the other actor.</summary>
public sealed record SpotBeside(Role Other) : Spot
{
    // Distance to the other actor, and smallest distance to anybody else.
    private const float Distance = 1.9f, MinDistance = 1.2f;

    internal override StagePlacement Find(CutscenePlayback playback, CutscenePawn pawn)
    {
        if (Other.FindPawns(playback) is not [{ } other, ..])
        {
            return UseCurrentPosition(pawn, $"There is no position beside {Other}, who is not on stage.");
        }
        Vector2 otherPosition = other.Locomotion.Position;
        Vector2 offset = new(pawn.Locomotion.Position.X <= otherPosition.X ? -Distance : Distance, 0);
        Vector2 nearSide = otherPosition + offset, farSide = otherPosition - offset;
        PathGrid? paths = SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene);
        Vector2 position = !IsFree(nearSide) && IsFree(farSide) ? farSide : nearSide;
        return new StagePlacement(position, Facings.IsRightward(position, otherPosition));

        bool IsFree(Vector2 point) => paths?.IsWalkable(point) != false && !playback.Pawns.All.Any(neighbor => IsTooNear(neighbor, point));

        bool IsTooNear(CutscenePawn neighbor, Vector2 point) =>
            neighbor != pawn && neighbor.IsOnStage && Vector2.Distance(neighbor.Locomotion.Position, point) < MinDistance;
    }
}

/// <summary>A number of steps to the left or right.</summary>
public sealed record SpotAside(int Steps, FaceDirection Direction) : Spot
{
    private const float StepLength = 0.9f;

    internal override StagePlacement Find(CutscenePlayback playback, CutscenePawn pawn) =>
        new(pawn.Locomotion.Position + Direction.ToVector() * Steps * StepLength);
}

/// <summary>A number of steps forward, or backward if negative.</summary>
public sealed record SpotAhead(int Steps) : Spot
{
    internal override StagePlacement Find(CutscenePlayback playback, CutscenePawn pawn) =>
        new SpotAside(Steps, pawn.Locomotion.FaceDirection).Find(playback, pawn);
}

/// <summary>In front of the door that leads to another place.</summary>
public sealed record SpotAtDoor(SceneData To) : Spot
{
    public override string? Validate(CutscenePlace place) => place.Data.DoorTo(To) is null ? $"{place.Data} has no door to {To}" : null;

    internal override StagePlacement Find(CutscenePlayback playback, CutscenePawn pawn) =>
        playback.Place.Data.DoorTo(To) is { } door
            ? new StagePlacement(door.Front / WorldDrawable.DrawingUnits)
            : UseCurrentPosition(pawn, Validate(playback.Place)!);
}
