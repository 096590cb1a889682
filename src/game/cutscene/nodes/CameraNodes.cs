using System.Collections;
using System.Numerics;
using actor;
using core;

namespace cutscene;

/// <summary>Cuts to an actor, and follows him. After the cutscene, the camera returns to the player character.</summary>
public sealed record CameraFollowTo(Role Actor) : InstantNode
{
    protected override void Execute(CutscenePlayback playback)
    {
        if (Actor.FindPawns(playback) is [{ } pawn, ..]) GLOBAL.CameraRig.SetFocus(pawn.Transform);
    }
}

/// <summary>Moves the camera to a spot, slowly enough to see what is on its way.</summary>
public sealed record CameraTravel(Spot Spot) : CutsceneNode, IAtSpot
{
    // Average speed, in world units per second.
    private const float Speed = 9;
    private const float MinSeconds = 0.8f;

    public override IEnumerator Play(CutscenePlayback playback)
    {
        Vector2 from = GLOBAL.Camera?.Object.Position2D ?? GLOBAL.Player.Position;
        Vector2 to = Spot.Find(playback).Position;
        SceneObject dolly = GLOBAL.PersistentScene.Add("Camera dolly");
        dolly.Position = new Vector3(from, 0);
        GLOBAL.CameraRig.SetFocus(dolly);
        try
        {
            float seconds = MathF.Max(MinSeconds, Vector2.Distance(from, to) / Speed);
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
