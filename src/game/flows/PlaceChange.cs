using System.Collections;
using System.Numerics;
using actor;
using audio;
using core;
using cutscene;
using dialog;
using environment;
using rules;
using userInterface;

namespace flows;

/// <summary>Flows from one place to another. Only one place is loaded at a time.</summary>
internal static class PlaceChange
{
    private const float SoftFadeSeconds = 0.5f;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;
    private static SceneReference LoadingScene => GLOBAL.GlobalData.loadingScene;
    private static IPlayerActor Player => GLOBAL.Player;

    /// <summary>Duration of the fade-in. It is longer after a cutscene, for a soft transition.</summary>
    private static float FadeInSeconds =>
        SystemLocator.Get<ICutsceneSystem>() is { PlayedThisRun.Count: > 0 } ? SoftFadeSeconds : SceneLoader.FadeSeconds;

    /// <summary>Moves the player character through a door into a neighbouring place.</summary>
    public static IEnumerator GoTo(SceneData target)
    {
        yield return SceneLeavingEvent.Raise(target);
        yield return SceneLoader.FadeOut();
        GLOBAL.CameraRig.ShutDown();
        yield return SceneChangeEvent.Raise(target); // hides the player character
        GLOBAL.App.Pause();
        yield return ReplacePlaceWithLoadingScreen(target, GLOBAL.GlobalData.doorSeconds);
        yield return EnterPlace();
        yield return SceneEnteredEvent.Raise(target);
        yield return SceneLoader.FadeIn(FadeInSeconds);
        SystemLocator.AudioSystem.PlaySceneMusic();
        if (GLOBAL.CurrentScene.isDoorSoundScene) GLOBAL.SoundLibrary.doorStop.PlaySound(); // a cutscene may have changed the place
        yield return AreaShownEvent.Raise(target);
    }

    /// <summary>
    /// Moves the player character to any place; by default, to its arrival point. Raises none of the events that <see cref="GoTo"/>
    /// raises at a door.
    /// </summary>
    public static IEnumerator RideTo(SceneData target, Vector2? position)
    {
        yield return SceneLoader.FadeOut();
        Player.Despawn();
        GLOBAL.CameraRig.ShutDown();
        GLOBAL.App.Pause();
        yield return ReplacePlaceWithLoadingScreen(target, GLOBAL.GlobalData.rideSeconds);
        if (position is { } point) Player.Position = point;
        yield return EnterPlace();
        yield return SceneLoader.FadeIn(FadeInSeconds);
        SystemLocator.AudioSystem.PlaySceneMusic();
    }

    /// <summary>Tells the player that the place is closing, and moves the player character out into the street.</summary>
    public static IEnumerator LeaveClosingPlace()
    {
        SceneData place = GLOBAL.CurrentScene;
        GLOBAL.App.Pause();
        GLOBAL.SoundLibrary.quitWork.PlaySound();
        yield return ShowMessageRequest.Wait($"{place.Name} {AppTexts.ClosingTime}");
        yield return GoTo(place.Street ?? GLOBAL.HomeScene);
    }

    /// <summary>Default rescue for a flow that has failed: brings the player home, where the game can go on.</summary>
    public static IEnumerator BringHome()
    {
        yield return SceneLoader.FadeOut();
        GameEvents.RaiseSceneChanging(GLOBAL.HomeScene);
        yield return ReplacePlace(GLOBAL.HomeScene);
        GameEvents.RaiseSceneChanged(); // updates the direction guides
        GLOBAL.SceneBlackboard.Reset();
        yield return StartDailyLife();
    }

    /// <summary>
    /// Loads another place behind a dark screen, without raising events. Music that a cutscene has chosen goes on.
    /// </summary>
    public static IEnumerator LoadPlace(SceneData place)
    {
        bool isPlaceMusic = SystemLocator.AudioSystem.IsSceneMusic;
        yield return ReplacePlace(place);
        GLOBAL.SceneBlackboard.Reset();
        if (isPlaceMusic) SystemLocator.AudioSystem.PlaySceneMusic();
    }

    /// <summary>Starts the daily life in the place that has been loaded.</summary>
    public static IEnumerator StartDailyLife()
    {
        Player.Spawn();
        SystemLocator.ActorSystem.RefreshSchedules();
        ActivateCameraAndHud();
        GLOBAL.App.Pause(); // stops the clock until all is drawn
        yield return SceneLoader.WaitForPictures();
        GLOBAL.App.Resume();
        SystemLocator.AudioSystem.PlaySceneMusic();
    }

    /// <summary>Unloads the current place, for example for a mini-game. It is still the current one.</summary>
    public static IEnumerator UnloadPlace()
    {
        SystemLocator.DialogSystem.Abort();
        SystemLocator.EnvironmentSystem.ClearCurrentPathGrid();
        yield return SceneLoader.Unload(GLOBAL.CurrentScene.sceneRef);
    }

    /// <summary>Loads the current place and shows its villagers.</summary>
    public static void LoadCurrentPlace()
    {
        SceneLoader.LoadWithoutWaiting(GLOBAL.CurrentScene.sceneRef);
        SystemLocator.EnvironmentSystem.OnSceneLoaded();
        SystemLocator.ActorSystem.SpawnSceneActors(); // now, to appear together with the place
    }

    /// <summary>Replaces the current place by another one, behind a dark or covered screen.</summary>
    private static IEnumerator ReplacePlace(SceneData place)
    {
        if (place.layout is null) throw new InvalidOperationException($"{place} has no layout.");

        yield return UnloadPlace();
        GLOBAL.PreviousScene = GLOBAL.CurrentScene;
        GLOBAL.CurrentScene = place;
        LoadCurrentPlace();
    }

    /// <summary>Like <see cref="ReplacePlace"/>, but raises events, and shows the loading screen for at least the given time.</summary>
    private static IEnumerator ReplacePlaceWithLoadingScreen(SceneData place, float seconds)
    {
        double earliestEnd = Stage.Current.Now + seconds;
        yield return SceneLoader.Load(LoadingScene);
        GameEvents.RaiseSceneChanging(place);
        yield return ReplacePlace(place);
        yield return SceneLoader.WaitForPictures();
        GameEvents.RaiseSceneChanged();
        GLOBAL.SceneBlackboard.Reset(); // the listeners still needed its facts
        yield return Wait.Until(() => Stage.Current.Now >= earliestEnd);
        yield return SceneLoader.Unload(LoadingScene);
    }

    /// <summary>Shows the player character, then plays the cutscene that is waiting in this place, if any.</summary>
    private static IEnumerator EnterPlace()
    {
        Player.Spawn();
        yield return PendingCutscenes.Play();
        ActivateCameraAndHud();
    }

    private static void ActivateCameraAndHud()
    {
        GLOBAL.CameraRig.Activated(Player.SceneObject);
        SystemLocator.UISystem.ReturnToHud(); // also resumes the village
    }
}
