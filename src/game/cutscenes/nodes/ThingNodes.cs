using System.Collections;
using actor;
using System.Numerics;
using core;
using environment;

namespace cutscene;

/// <summary>A thing stands somewhere.</summary>
public sealed record SpawnObject(StageProp What, Spot Where) : CutsceneNode, IStaged
{
    public string? FaultIn(SceneData place) => Where.FaultIn(place);

    public override IEnumerator Play(Performance scene)
    {
        scene.Pawns.Things.Put(What, Where.Find(scene, scene.Pawns.Spawn(core.GLOBAL.Player)).At);
        yield break;
    }
}

/// <summary>It lies over everything in the place that looks like this: a coach is seen through the windows.</summary>
public sealed record CoverThings(StageProp What, Picture Below) : CutsceneNode, IStaged
{
    // Just before what it covers.
    private const float Before = 0.02f;

    public string? FaultIn(SceneData place) =>
        place.layout?.things.Any(thing => thing.picture == Below) == true ? null : $"{place} has nothing that looks like {Below}";

    public override IEnumerator Play(Performance scene)
    {
        foreach (PlaceThing thing in GLOBAL.CurrentScene.layout?.things ?? [])
        {
            if (thing.picture != Below) continue;
            Vector2 foot = thing.at / Thing.DrawingUnits - new Vector2(0, Before);
            scene.Pawns.Things.Put(What, foot, lift: thing.lift / Thing.DrawingUnits + Before);
        }
        yield break;
    }
}

/// <summary>Somebody has a thing: it appears beside him.</summary>
public sealed record HoldObject(Role Who, StageProp What) : PromptNode(Who)
{
    protected override void Do(Performance scene, CutscenePawn pawn) => scene.Pawns.Things.Hold(What, pawn);
}

/// <summary>It goes from one to the other, and vanishes.</summary>
public sealed record GiveObject(Role Who, StageProp What, Role Receiver) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        if (Who.OnStage(scene) is [{ } giver, ..] && Receiver.OnStage(scene) is [{ } receiver, ..])
        {
            yield return scene.Pawns.Things.Give(What, giver, receiver);
        }
    }
}

/// <summary>It is seen in the middle of the screen, over the room.</summary>
public sealed record ShowObjectLarge(StageProp What) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        scene.Pawns.Things.ShowLarge(What);
        yield break;
    }
}

/// <summary>It is gone, wherever it was.</summary>
public sealed record RemoveObject(StageProp What) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        scene.Pawns.Things.Remove(What);
        yield break;
    }
}
