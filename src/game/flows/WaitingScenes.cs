using System.Collections;
using audio;
using core;
using cutscene;

namespace flows;

/// <summary>
/// Plays the scene of her story that has waited for her to arrive somewhere, if there is one.
/// The screen is black before and after it.
/// </summary>
internal static class WaitingScenes
{
    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;

    public static IEnumerator Play()
    {
        if (SystemLocator.Get<ICutsceneSystem>() is not { IsPlaying: false } scenes || !scenes.PrepareNext()) yield break;

        using var interlude = new Interlude();
        SystemLocator.AudioSystem.PlaySceneMusic(); // not that of where she comes from
        yield return SceneLoader.FadeIn(0);
        yield return SceneLoader.Unload(GLOBAL.GlobalData.loadingScene);
        yield return new Attempt(scenes.PlayQueued()); // whatever is wrong with it, her life goes on
        yield return SceneLoader.FadeOut(0);
    }
}
