using System.Collections;
using System.Numerics;
using actor;
using core;

namespace cutscene;

/// <summary>Cuts to an actor, and follows him. After the cutscene, the camera returns to the player character.</summary>
public sealed record CameraFollowTo(Role Who) : PromptNode
{
    protected override void Do(CutscenePlayback scene)
    {
        if (Who.OnStage(scene) is [{ } pawn, ..]) GLOBAL.CameraRig.SetFocus(pawn.Transform);
    }
}

/// <summary>Moves the camera to a spot, slowly enough to see what is on its way.</summary>
public sealed record CameraTravel(Spot Where) : CutsceneNode, IAtSpot
{
    // Average speed, in world units per second.
    private const float Speed = 9;
    private const float ShortestSeconds = 0.8f;

    public override IEnumerator Play(CutscenePlayback scene)
    {
        Vector2 from = GLOBAL.Camera?.Object.Foot ?? GLOBAL.Player.Position;
        Vector2 to = Where.Find(scene).At;
        SceneObject dolly = GLOBAL.PersistentScene.Add("Camera dolly");
        dolly.Position = new Vector3(from, 0);
        GLOBAL.CameraRig.SetFocus(dolly);
        try
        {
            float seconds = MathF.Max(ShortestSeconds, Vector2.Distance(from, to) / Speed);
            for (float passed = 0; passed < seconds; passed += Stage.Current.DeltaSeconds)
            {
                dolly.Position = new Vector3(Vector2.Lerp(from, to, Ease.InOut(passed / seconds)), 0);
                yield return null;
            }
        }
        finally
        {
            dolly.Destroy(); // the camera stays where it is
        }
    }
}
