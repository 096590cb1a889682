using System.Collections;
using actor;
using audio;
using core;
using cutscene;
using dialog;
using environment;
using gameEvent;
using player;
using time;
using userInterface;

namespace flows;

/// <summary>The ways between the main menu and a game.</summary>
internal static class MenuAndGame
{
    private const float FadeSeconds = 0.2f;

    private static readonly Time StartTime = Time._10AM;
    private static readonly Date StartDate = Date.DayOne;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;
    private static SceneReference MainMenu => GLOBAL.GlobalData.mainMenuScene;

    /// <param name="fadeSeconds">0 where something else still covers the screen.</param>
    public static IEnumerator ShowMainMenu(float fadeSeconds = FadeSeconds)
    {
        GLOBAL.InMainMenu = true;
        yield return SceneLoader.FadeOut(fadeSeconds);
        yield return SceneLoader.Load(MainMenu);
        yield return SceneLoader.FadeIn(fadeSeconds);
        SystemLocator.AudioSystem.PlaySceneMusic();
    }

    public static IEnumerator BeginNewGame(string playerName)
    {
        yield return LeaveMenu();
        PrepareWorld();
        GLOBAL.Life = Guid.NewGuid().GetHashCode(); // she may begin before anybody knows which numbers her saves have
        GLOBAL.Player.SetName(playerName);

        yield return PlaceChange.PutUp(GLOBAL.MotherHouseScene);
        yield return WaitingScenes.Play(); // she comes home, and it is still the day before
        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        bool hasComeHome = SystemLocator.CutsceneSystem.PlayedThisRun.Count > 0; // and has unpacked overnight
        if (hasComeHome || GLOBAL.CurrentScene != GLOBAL.MotherHouseScene) yield return PlaceChange.PutUp(GLOBAL.MotherHouseScene);
        yield return WaitingScenes.Play();
        yield return PlaceChange.Live();
        GameplayStartedEvent.Raise();
        GameEvents.RaiseDayStarted();
        GameEvents.RaiseGameplayStarted();
        yield return SceneLoader.FadeIn(FadeSeconds);
    }

    public static IEnumerator Leave()
    {
        SystemLocator.UISystem.CloseAllPopUps(); // nobody in the menu, or in her next life, knows what they are about
        yield return SceneLoader.FadeOut(FadeSeconds);
        yield return new Attempt(Forget()); // whatever is broken in the game, the menu comes
        yield return ShowMainMenu();
    }

    private static IEnumerator Forget()
    {
        GLOBAL.App.StopStories();
        GLOBAL.App.Pause();
        SystemLocator.DialogSystem.BreakOff();
        SystemLocator.UISystem.CloseAllPanels();
        yield return SceneLoader.Unload(GLOBAL.CurrentScene.sceneRef);
        SystemLocator.ClearAll();
        GameEvents.Clear();
        GLOBAL.ResetForNewGame();
        GLOBAL.CameraRig.ShutDown();
    }

    public static IEnumerator LeaveMenu()
    {
        yield return SceneLoader.FadeOut(FadeSeconds);
        yield return SceneLoader.Unload(MainMenu);
    }

    /// <summary>In it nothing has happened yet but what a save tells. Returns what of that could not be used.</summary>
    public static LeftOut PrepareWorld(SerializeData? saved = null)
    {
        GLOBAL.ResetForNewGame();
        EVENT.ClearAll();
        GameEvents.Clear();
        SystemLocator.GameClock.Set(StartTime, StartDate);
        Stage.Current.BeginAnew(); // how long she has looked at the menu makes no other game
        GLOBAL.Player.SetName("Player");
        GameEvents.TimeChanged += LateHours.Watch;
        return SystemRegistry.Load(saved);
    }
}
