using System.Collections;
using actor;
using audio;
using core;
using cutscene;
using dialog;
using environment;
using gameEvent;
using player;
using save;
using time;
using tovarine.util;
using userInterface;

namespace flows;

/// <summary>Flows between the main menu and a game.</summary>
internal static class MenuAndGame
{
    private static readonly Time StartTime = Time._10AM;
    private static readonly Date StartDate = Date.DayOne;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;
    private static SceneReference MainMenu => GLOBAL.GlobalData.mainMenuScene;

    /// <param name="fadeSeconds">0 if something else still covers the screen.</param>
    public static IEnumerator ShowMainMenu(float fadeSeconds = SceneLoader.FadeSeconds)
    {
        GLOBAL.InMainMenu = true;
        yield return SceneLoader.FadeOut(fadeSeconds);
        yield return SceneLoader.Load(MainMenu);
        yield return SceneLoader.FadeIn(fadeSeconds);
        SystemLocator.AudioSystem.PlaySceneMusic();
    }

    /// <summary>Starts a new game: plays the cutscenes of the arrival, and then begins the first day on the next morning.</summary>
    public static IEnumerator BeginNewGame(string playerName)
    {
        yield return CloseMainMenu();
        PrepareWorld();
        GLOBAL.LifeId = IdUtil.NewId(); // random, since the numbers in use aren't known before all saves are loaded
        GLOBAL.Player.SetName(playerName);

        yield return PlaceChange.LoadPlace(GLOBAL.MotherHouseScene);
        yield return PendingCutscenes.Play(); // the arrival, on the day before
        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        // Loads the house again if the arrival was shown, as the suitcase is unpacked overnight.
        bool wasArrivalShown = SystemLocator.CutsceneSystem.PlayedThisRun.Count > 0;
        if (wasArrivalShown || GLOBAL.CurrentScene != GLOBAL.MotherHouseScene) yield return PlaceChange.LoadPlace(GLOBAL.MotherHouseScene);
        yield return PendingCutscenes.Play();
        yield return PlaceChange.StartDailyLife();
        GameplayStartedEvent.Raise();
        GameEvents.RaiseDayStarted();
        GameEvents.RaiseGameplayStarted();
        yield return SceneLoader.FadeIn();
    }

    /// <summary>Ends the game without saving it, and opens the main menu.</summary>
    public static IEnumerator ReturnToMainMenu()
    {
        SystemLocator.UISystem.CloseAllPopUps(); // pop-ups belong to the game that ends
        yield return SceneLoader.FadeOut();
        yield return new TryCoroutine(UnloadGame()); // opens the menu even if this fails
        yield return ShowMainMenu();
    }

    public static IEnumerator CloseMainMenu()
    {
        yield return SceneLoader.FadeOut();
        yield return SceneLoader.Unload(MainMenu);
    }

    /// <summary>Resets the world, and loads a save if there is one. Returns the parts of the save that couldn't be used.</summary>
    public static SkippedSaveData PrepareWorld(SerializeData? saved = null)
    {
        GLOBAL.ResetForNewGame();
        EVENT.ClearAll();
        GameEvents.Clear();
        SystemLocator.GameClock.Set(StartTime, StartDate);
        Stage.Current.Reseed(); // the time in the menu has no influence
        GLOBAL.Player.SetName(UserFile.UnnamedPlayer);
        ClosingTimeWatcher.Start();
        return SystemRegistry.Load(saved);
    }

    private static IEnumerator UnloadGame()
    {
        GLOBAL.App.CancelFlows();
        GLOBAL.App.Pause();
        SystemLocator.DialogSystem.Abort();
        SystemLocator.UISystem.CloseAllPanels();
        yield return SceneLoader.Unload(GLOBAL.CurrentScene.sceneRef);
        SystemLocator.ClearAll();
        GameEvents.Clear();
        GLOBAL.ResetForNewGame();
        GLOBAL.CameraRig.ShutDown();
    }
}
