using System.Collections;
using gameEvent;
using rules;

namespace core;

/// <summary>
/// The course of play: from the main menu into a game, through its days and places, and back. Each way there is a long
/// flow with several waits. They all go through one gate, <see cref="Play"/>, so that no two ever meet.
/// </summary>
public sealed class APP : Component
{
    private const float FadeSeconds = 0.2f;

    private Routine? _flow;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;

    /// <summary>The facts of the running game, as a save keeps them.</summary>
    public static string SaveFacts() => FactsRecord.Write(GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard);
    public static void LoadFacts(string? text) => FactsRecord.Read(text, GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard);

    public void PlayNewGame(string playerName) => Play(BeginNewGame());
    public void ToMainMenu() => Play(ReturnToMainMenu());

    protected override void OnStart() => Play(ShowMainMenu());

    /// <summary>Plays a flow unless another one is under way. One that fails ends with a clear screen and the main menu.</summary>
    private void Play(IEnumerator flow)
    {
        if (_flow is not { IsDone: false }) _flow = Run(PlaySafely(flow));
    }

    private static IEnumerator PlaySafely(IEnumerator flow)
    {
        var attempt = new Attempt(flow);
        yield return attempt;
        if (attempt.Failure is null) yield break;

        yield return new Attempt(ReturnToMainMenu());
        yield return SceneLoader.FadeIn(0);
    }

    private static IEnumerator ShowMainMenu()
    {
        GLOBAL.InMainMenu = true;
        yield return SceneLoader.FadeOut(FadeSeconds);
        yield return SceneLoader.Load(GLOBAL.GlobalData.mainMenuScene);
        yield return SceneLoader.FadeIn(FadeSeconds);
        SystemLocator.AudioSystem.PlaySceneMusic();
    }

    private static IEnumerator ReturnToMainMenu()
    {
        yield return SceneLoader.FadeOut(FadeSeconds);
        yield return SceneLoader.Load(GLOBAL.GlobalData.mainMenuScene);
        SystemLocator.ClearAll();
        GameEvents.Clear();
        GLOBAL.ResetForNewGame();
        GLOBAL.InMainMenu = true;
        SystemLocator.AudioSystem.PlaySceneMusic();
        yield return SceneLoader.FadeIn(FadeSeconds);
    }

    private static IEnumerator BeginNewGame()
    {
        yield return SceneLoader.FadeOut(FadeSeconds);
        PrepareWorld();
        yield return ShowMainMenu(); // as long as there is no place to wake up in
    }

    private static void PrepareWorld()
    {
        GLOBAL.ResetForNewGame();
        EVENT.ClearAll();
        GameEvents.Clear();
        SystemRegistry.Load();
    }
}
