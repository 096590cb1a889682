using System.Collections;
using actor;
using core;
using cutscene;
using item;
using relation;

namespace flows;

/// <summary>
/// Plays the scene of her story that has waited for her to arrive somewhere, if there is one.
/// The screen is black before and after it.
/// </summary>
internal static class WaitingScenes
{
    private const float StoryWalkSpeed = 160;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;

    public static IEnumerator Play()
    {
        if (SystemLocator.Get<ICutsceneSystem>() is not { IsPlaying: false } scenes || !scenes.PrepareNext()) yield break;

        using IDisposable stage = SystemLocator.ActorSystem.KeepVillagersAway();
        SystemLocator.InventorySystem.HoldInventory();
        SystemLocator.RelationSystem.HoldRelationChange();
        try
        {
            GLOBAL.Player.Locomotion?.Speed = StoryWalkSpeed;
            GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
            yield return SceneLoader.FadeIn(0);
            yield return SceneLoader.Unload(GLOBAL.GlobalData.loadingScene);
            yield return new Attempt(scenes.PlayQueued()); // whatever is wrong with it, her life goes on
            yield return SceneLoader.FadeOut(0);
        }
        finally
        {
            SystemLocator.InventorySystem.ReleaseInventory();
            SystemLocator.RelationSystem.ReleaseRelationChange();
            GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
            GLOBAL.Player.Locomotion?.Speed = GLOBAL.DefaultWalkSpeed;
        }
    }
}
