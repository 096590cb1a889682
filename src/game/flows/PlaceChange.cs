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

/// <summary>The ways from one place to another. There are never two places at once.</summary>
internal static class PlaceChange
{
    private const float FadeSeconds = 0.2f, SoftFadeSeconds = 0.5f;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;
    private static SceneReference LoadingScene => GLOBAL.GlobalData.loadingScene;
    private static IPlayerActor Player => GLOBAL.Player;

    /// <summary>A scene has ended softly, and she need not wake with a start.</summary>
    private static float FadeInSeconds =>
        SystemLocator.Get<ICutsceneSystem>() is { PlayedThisRun.Count: > 0 } ? SoftFadeSeconds : FadeSeconds;

    public static IEnumerator GoTo(SceneData target)
    {
        yield return SceneLeavingEvent.Raise(target);
        yield return SceneLoader.FadeOut(FadeSeconds);
        GLOBAL.CameraRig.ShutDown();
        yield return SceneChangeEvent.Raise(target);
        GLOBAL.App.Pause();
        yield return Change(target, GLOBAL.GlobalData.doorSeconds);
        yield return Appear();
        yield return SceneEnteredEvent.Raise(target);
        yield return SceneLoader.FadeIn(FadeInSeconds);
        SystemLocator.AudioSystem.PlaySceneMusic();
        if (GLOBAL.CurrentScene.isDoorSoundScene) GLOBAL.SoundLibrary.doorStop.PlaySound(); // a scene may have led her elsewhere
        yield return AreaShownEvent.Raise(target);
    }

    public static IEnumerator RideTo(SceneData target, Vector2? position)
    {
        yield return SceneLoader.FadeOut(FadeSeconds);
        Player.Despawn();
        GLOBAL.CameraRig.ShutDown();
        GLOBAL.App.Pause();
        yield return Change(target, GLOBAL.GlobalData.rideSeconds);
        if (position is { } point) Player.Position = point;
        yield return Appear();
        yield return SceneLoader.FadeIn(FadeInSeconds);
        SystemLocator.AudioSystem.PlaySceneMusic();
    }

    /// <summary>The place closes: she is told so, and is out in the street.</summary>
    public static IEnumerator SeeOut()
    {
        SceneData place = GLOBAL.CurrentScene;
        GLOBAL.App.Pause();
        GLOBAL.SoundLibrary.quitWork.PlaySound();
        yield return ShowMessageRequest.Wait($"{place.Name} {AppTexts.ClosingTime}");
        yield return GoTo(place.Street ?? GLOBAL.HomeScene);
    }

    /// <summary>Something has gone wrong on her way: at home she can always play on.</summary>
    public static IEnumerator BringHome()
    {
        yield return SceneLoader.FadeOut(FadeSeconds);
        GameEvents.RaiseSceneChanging(GLOBAL.HomeScene);
        yield return Exchange(GLOBAL.HomeScene);
        GameEvents.RaiseSceneChanged(); // or guides would go on leading her through the place that she has left
        GLOBAL.SceneBlackboard.Reset();
        yield return Live();
    }

    /// <summary>The bare change, behind a dark screen, with nobody told of it. A scene keeps the music that it has chosen.</summary>
    public static IEnumerator PutUp(SceneData place)
    {
        bool isSceneMusic = SystemLocator.AudioSystem.IsSceneMusic;
        yield return Exchange(place);
        GLOBAL.SceneBlackboard.Reset();
        if (isSceneMusic) SystemLocator.AudioSystem.PlaySceneMusic();
    }

    /// <summary>Life begins in the place that was put up.</summary>
    public static IEnumerator Live()
    {
        Player.Spawn();
        SystemLocator.ActorSystem.RefreshSchedules();
        Arrive();
        GLOBAL.App.Pause(); // no minute passes while she and her place are drawn for the first time
        yield return SceneLoader.Settle();
        GLOBAL.App.Resume();
        SystemLocator.AudioSystem.PlaySceneMusic();
    }

    /// <summary>Where she is gives way to something else. It still counts as where she is.</summary>
    public static IEnumerator PutAway()
    {
        SystemLocator.DialogSystem.BreakOff();
        SystemLocator.EnvironmentSystem.ClearCurrentPathGrid();
        yield return SceneLoader.Unload(GLOBAL.CurrentScene.sceneRef);
    }

    /// <summary>It is there again, and so is she.</summary>
    public static void PutBack()
    {
        SceneLoader.Place(GLOBAL.CurrentScene.sceneRef);
        SystemLocator.EnvironmentSystem.OnSceneLoaded();
        SystemLocator.ActorSystem.SpawnSceneActors(); // now, so that they are drawn together with the place
    }

    /// <summary>The old place goes, the new one comes.</summary>
    private static IEnumerator Exchange(SceneData place)
    {
        if (place.layout is null) throw new InvalidOperationException($"There is nothing to see in {place} yet.");

        yield return PutAway();
        (GLOBAL.PreviousScene, GLOBAL.CurrentScene) = (GLOBAL.CurrentScene, place);
        PutBack();
    }

    /// <summary>The same behind a picture of her way, for at least so long.</summary>
    private static IEnumerator Change(SceneData place, float seconds)
    {
        double earliestEnd = Stage.Current.Now + seconds;
        yield return SceneLoader.Load(LoadingScene);
        GameEvents.RaiseSceneChanging(place);
        yield return Exchange(place);
        yield return SceneLoader.Settle();
        GameEvents.RaiseSceneChanged();
        GLOBAL.SceneBlackboard.Reset(); // whoever is told still sees what happened in the old place
        yield return Wait.Until(() => Stage.Current.Now >= earliestEnd);
        yield return SceneLoader.Unload(LoadingScene);
    }

    /// <summary>However she has come, she is there before the scene that waits for her begins.</summary>
    private static IEnumerator Appear()
    {
        Player.Spawn();
        yield return WaitingScenes.Play();
        Arrive();
    }

    private static void Arrive()
    {
        GLOBAL.CameraRig.Activated(Player.SceneObject);
        SystemLocator.UISystem.ReturnToHud(); // which lets the village live again
    }
}
