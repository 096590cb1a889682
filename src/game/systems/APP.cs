using System.Collections;
using gameEvent;
using localization;
using rules;
using userInterface;

namespace core;

/// <summary>
/// The course of play: from the main menu into a game, through its days and places, and back. Each way there is a flow
/// with several waits. They all go through one gate, <see cref="Play"/>, so that no two ever meet.
/// </summary>
public sealed class APP : Component
{
    private const float FadeSeconds = 0.2f;

    private static readonly LocalizeString Trouble = new(1, "App", "Ada yang tidak beres");
    private static readonly LocalizeString NotReadyYet = new(2, "App", "Rumah Ibu belum siap");

    private Routine? _flow;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;
    private static SceneReference MainMenu => GLOBAL.GlobalData.mainMenuScene;

    /// <summary>The facts of the running game, as a save keeps them.</summary>
    public static string SaveFacts() => FactsRecord.Write(GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard);
    public static void LoadFacts(string? text) => FactsRecord.Read(text, GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard);

    public void PlayNewGame(string playerName) => Play(BeginNewGame());
    public void ToMainMenu() => Play(LeaveGame());

    internal static IEnumerator ShowMainMenu()
    {
        GLOBAL.InMainMenu = true;
        yield return SceneLoader.FadeOut(FadeSeconds);
        yield return SceneLoader.Load(MainMenu);
        yield return SceneLoader.FadeIn(FadeSeconds);
        SystemLocator.AudioSystem.PlaySceneMusic();
    }

    /// <summary>Begins a flow, unless another one is under way. If it fails, she is back in the main menu and reads so.</summary>
    private void Play(IEnumerator flow)
    {
        if (_flow is not { IsDone: false }) _flow = Run(PlayOrReturn(flow));
    }

    private static IEnumerator PlayOrReturn(IEnumerator flow)
    {
        var attempt = new Attempt(flow);
        yield return attempt;
        if (attempt.Failure is null) yield break;

        yield return new Attempt(LeaveGame());
        yield return SceneLoader.FadeIn(0);
        BusyOverlayRequest.Raise(false); // what failed may have been saving
        ShowMessageRequest.Raise(Trouble, null);
    }

    private static IEnumerator BeginNewGame()
    {
        yield return SceneLoader.FadeOut(FadeSeconds);
        yield return SceneLoader.Unload(MainMenu);
        ResetWorld();
        SystemRegistry.Load();

        yield return ShowMainMenu();
        ShowMessageRequest.Raise(NotReadyYet, null);
    }

    private static IEnumerator LeaveGame()
    {
        yield return SceneLoader.FadeOut(FadeSeconds);
        yield return new Attempt(ForgetGame()); // whatever is broken in the game, the menu comes
        yield return ShowMainMenu();
    }

    private static IEnumerator ForgetGame()
    {
        SystemLocator.UISystem.CloseAllPanels();
        SystemLocator.ClearAll();
        GameEvents.Clear();
        GLOBAL.ResetForNewGame();
        yield break;
    }

    private static void ResetWorld()
    {
        GLOBAL.ResetForNewGame();
        EVENT.ClearAll();
        GameEvents.Clear();
    }
}
