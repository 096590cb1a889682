using System.Collections;
using System.Numerics;
using actor;
using environment;

namespace cutscene;

/// <summary>A thing stands somewhere; a chair right behind whoever sits there.</summary>
public sealed record SpawnObject(StageProp What, Spot Where) : CutsceneNode, IStaged
{
    private static readonly Vector2 s_behind = new(0, 0.02f);

    public string? FaultIn(SceneData place) => Where.FaultIn(place);

    public override IEnumerator Play(Performance scene)
    {
        StagePlace place = Where.Find(scene, scene.Pawns.Spawn(core.GLOBAL.Player));
        scene.Pawns.Things.Put(What, place.Posture == Posture.Stand ? place.At : place.At + s_behind);
        yield break;
    }
}

/// <summary>Somebody has a thing: it appears beside him.</summary>
public sealed record HoldObject(Role Who, StageProp What) : PromptNode(Who)
{
    protected override void Do(Performance scene, CutscenePawn pawn) => scene.Pawns.Things.Hold(What, pawn);
}

/// <summary>It sits on his head.</summary>
public sealed record WearObject(Role Who, StageProp What) : PromptNode(Who)
{
    protected override void Do(Performance scene, CutscenePawn pawn) => scene.Pawns.Things.Hold(What, pawn, Carrying.OnHead);
}

/// <summary>It slips from whoever has it, and bounces to a spot.</summary>
public sealed record DropObject(Role Who, StageProp What, Spot Where) : CutsceneNode, IStaged
{
    public string? FaultIn(SceneData place) => Where.FaultIn(place);

    public override IEnumerator Play(Performance scene)
    {
        if (Who.OnStage(scene) is [{ } owner, ..]) yield return scene.Pawns.Things.Drop(What, owner, Where.Find(scene, owner).At);
    }
}

/// <summary>It moves over the ground to a spot, wherever it was.</summary>
public sealed record SlideObject(StageProp What, Spot Where) : CutsceneNode, IStaged
{
    public string? FaultIn(SceneData place) => Where.FaultIn(place);

    public override IEnumerator Play(Performance scene) =>
        scene.Pawns.Things.Slide(What, Where.Find(scene, scene.Pawns.Spawn(core.GLOBAL.Player)).At);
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
