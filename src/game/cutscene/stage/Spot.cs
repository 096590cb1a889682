using System.Numerics;
using actor;
using core;
using environment;
using rules;

namespace cutscene;

/// <summary>
/// A position in a script: at a named spot, beside an actor, or before a door. Add new sentences to the table below.
/// </summary>
public abstract record Spot
{
    private static readonly SentenceReader<Spot> s_sentences = new("spot",
        ("beside PERSON", static args => new SpotBeside(args.Get<Role>(0))),
        ("the door to PLACE", static args => new SpotAtDoor(args.Get<SceneData>(0))),
        ("MARK", static args => new SpotAtMark(args[0])));

    public static Spot Parse(string text, ContentNames names) => s_sentences.Read(text, names);

    /// <summary>Explains to the author why the position doesn't exist in this place, or returns null.</summary>
    public virtual string? Validate(Setting set) => null;

    /// <summary>Finds the position for an actor.</summary>
    internal abstract StagePlace Find(CutscenePlayback scene, CutscenePawn who);

    /// <summary>Finds the position for the player character, or for a prop.</summary>
    internal StagePlace Find(CutscenePlayback scene) => Find(scene, scene.Pawns.Spawn(GLOBAL.Player));

    /// <summary>Logs a fault in the script, and returns the actor's current position so that the cutscene goes on.</summary>
    protected static StagePlace Stay(CutscenePawn who, string fault)
    {
        Stage.Current.Log.Error(fault);
        return new StagePlace(who.Locomotion.Position);
    }
}

/// <summary>A spot that the cutscene or the place defines.</summary>
public sealed record SpotAtMark(string Name) : Spot
{
    public override string? Validate(Setting set) => set.FindSpot(Name) is null ? $"{set.Place} has no spot \"{Name}\"" : null;

    internal override StagePlace Find(CutscenePlayback scene, CutscenePawn who) =>
        scene.Setting.FindSpot(Name) is { } mark
            ? new StagePlace(mark.Foot, mark.looks, mark.posture, mark.lift / WorldDrawable.DrawingUnits)
            : Stay(who, Validate(scene.Setting)!);
}

/// <summary>The nearer side of another actor, or the farther one if that is blocked. Faces the other actor.</summary>
public sealed record SpotBeside(Role Other) : Spot
{
    // Distance to the other actor, and smallest distance to anybody else.
    private const float Distance = 1.9f, Room = 1.2f;

    internal override StagePlace Find(CutscenePlayback scene, CutscenePawn who)
    {
        if (Other.OnStage(scene) is not [{ } other, ..]) return Stay(who, $"There is no position beside {Other}, who is not on stage.");

        Vector2 his = other.Locomotion.Position;
        Vector2 side = new(who.Locomotion.Position.X <= his.X ? -Distance : Distance, 0);
        PathGrid? paths = SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene);
        Vector2 at = ((Vector2[])[his + side, his - side]).Where(IsFree).FirstOrDefault(his + side);
        return new StagePlace(at, Facings.IsRightward(at, his));

        bool IsFree(Vector2 point) =>
            paths?.IsWalkable(point) != false
            && !scene.Pawns.All.Any(one => one != who && one.IsOnStage && Vector2.Distance(one.Locomotion.Position, point) < Room);
    }
}

/// <summary>A number of steps to the left or right.</summary>
public sealed record SpotAside(int Steps, FaceDirection Way) : Spot
{
    private const float StepLength = 0.9f;

    internal override StagePlace Find(CutscenePlayback scene, CutscenePawn who) =>
        new(who.Locomotion.Position + Way.ToVector() * Steps * StepLength);
}

/// <summary>A number of steps forward, or backward if negative.</summary>
public sealed record SpotAhead(int Steps) : Spot
{
    internal override StagePlace Find(CutscenePlayback scene, CutscenePawn who) =>
        new SpotAside(Steps, who.Locomotion.FaceDirection).Find(scene, who);
}

public sealed record SpotAtDoor(SceneData To) : Spot
{
    public override string? Validate(Setting set) => set.Place.DoorTo(To) is null ? $"{set.Place} has no door to {To}" : null;

    internal override StagePlace Find(CutscenePlayback scene, CutscenePawn who) =>
        GLOBAL.CurrentScene.DoorTo(To) is { } door
            ? new StagePlace(door.Front / WorldDrawable.DrawingUnits)
            : Stay(who, Validate(scene.Setting)!);
}
