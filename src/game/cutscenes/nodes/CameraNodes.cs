using System.Collections;
using System.Numerics;
using actor;
using core;

namespace cutscene;

/// <summary>The camera shows somebody at once, and goes with him. It is back with the player when the scene is over.</summary>
public sealed record CameraFollowTo(Role Who) : PromptNode
{
    protected override void Do(Performance scene)
    {
        if (Who.OnStage(scene) is [{ } pawn, ..]) GLOBAL.CameraRig.SetFocus(pawn.Transform);
    }
}

/// <summary>The camera travels to a spot, and lets us see what lies on its way.</summary>
public sealed record CameraTravel(Spot Where) : CutsceneNode, IAtSpot
{
    // World units a second, on average.
    private const float Speed = 9;
    private const float ShortestSeconds = 0.8f;

    public override IEnumerator Play(Performance scene)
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
