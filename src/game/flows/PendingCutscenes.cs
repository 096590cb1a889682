using System.Collections;
using core;
using cutscene;

namespace flows;

/// <summary>
/// Plays the cutscene that is waiting for the player to arrive somewhere, if any. The screen is black before and afterwards.
/// </summary>
internal static class PendingCutscenes
{
    // The actors and props of the cutscene are removed behind a black screen, so that the player doesn't see them vanish.
    private const float DarkSeconds = 0.5f;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;

    public static IEnumerator Play()
    {
        if (SystemLocator.Get<ICutsceneSystem>() is not { IsPlaying: false } cutscenes || !cutscenes.PrepareNext()) yield break;

        using var scope = new CutsceneScope();
        yield return SceneLoader.FadeIn(0);
        yield return SceneLoader.Unload(GLOBAL.GlobalData.loadingScene);
        yield return new TryCoroutine(cutscenes.PlayQueued()); // the game goes on if this fails
        yield return SceneLoader.FadeOut(0);
        yield return Wait.Seconds(DarkSeconds);
    }
}
