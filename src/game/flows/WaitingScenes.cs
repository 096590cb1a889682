using System.Collections;
using core;
using cutscene;

namespace flows;

/// <summary>
/// Plays the scene of her story that has waited for her to arrive somewhere, if there is one.
/// The screen is black before and after it.
/// </summary>
internal static class WaitingScenes
{
    // Whoever played in it goes home meanwhile, with all that it has brought: nobody vanishes before her eyes.
    private const float DarkSeconds = 0.5f;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;

    public static IEnumerator Play()
    {
        if (SystemLocator.Get<ICutsceneSystem>() is not { IsPlaying: false } scenes || !scenes.PrepareNext()) yield break;

        using var interlude = new Interlude();
        yield return SceneLoader.FadeIn(0);
        yield return SceneLoader.Unload(GLOBAL.GlobalData.loadingScene);
        yield return new Attempt(scenes.PlayQueued()); // whatever is wrong with it, her life goes on
        yield return SceneLoader.FadeOut(0);
        yield return Wait.Seconds(DarkSeconds);
    }
}
