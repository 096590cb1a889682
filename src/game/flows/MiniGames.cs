/*
 * Swaps the current place for a mini-game scene and back again, as one coroutine. Play opens the
 * scene behind a dark screen, then waits until Quit, called from outside, stores an Ending in the
 * shared field. That record then steers the way back: the clock, the place to show and a last
 * callback. Quit is accepted only between the end of loading and the first ending, so one game
 * gets one ending.
 */
using System.Collections;
using System.Numerics;
using actor;
using audio;
using core;
using environment;
using time;
using userInterface;

namespace flows;

/// <summary>Starts and ends mini-games. A mini-game is one flow from start to end, so that neither can happen twice.</summary>
internal sealed class MiniGames
{
    private bool _isRunning;
    private Ending? _ending;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;

    public IEnumerator Play<T>(SceneReference scene, Action<T> setUp) where T : MiniGameExecutor
    {
        // Read before Open despawns the player, and restored once the place is loaded again.
        Vector2 playerPosition = GLOBAL.Player.Position;
        try
        {
            yield return Open(scene, setUp);
            // The previous game's ending is still stored; left there, it would end the wait below
            // at once.
            _ending = null;
            // Set before the fade-in, so a Quit during the fade counts and the wait then ends
            // immediately.
            _isRunning = true;
            yield return SceneLoader.FadeIn();
            yield return Wait.Until(() => _ending is not null);
            _isRunning = false;
            yield return SceneLoader.FadeOut();
        }
        finally
        {
            // Also reached if the iterator is disposed early; the return to the place is then
            // skipped.
            _isRunning = false;
            SceneLoader.Remove(scene);
        }
        yield return ReturnToPlace(_ending!, playerPosition);
    }

    /// <summary>Ends the running mini-game. False if there is none, or if it is already ending.</summary>
    public bool Quit(Ending ending)
    {
        if (!_isRunning || _ending is not null) return false;

        _ending = ending;
        // Silent when only unloading or when a place is given.
        if (ending is { OnlyUnload: false, Place: null }) GLOBAL.SoundLibrary.quitWork.PlaySound();
        return true;
    }

    private static IEnumerator Open<T>(SceneReference scene, Action<T> setUp) where T : MiniGameExecutor
    {
        GLOBAL.App.Pause();
        yield return SceneLoader.FadeOut();
        SystemLocator.UISystem.CloseAllPanels();
        GLOBAL.Player.Despawn();
        yield return PlaceChange.UnloadPlace();
        SceneLoader.LoadWithoutWaiting(scene, loaded => setUp(FindExecutor<T>(loaded)));
        yield return SceneLoader.WaitForPictures();
    }

    private static IEnumerator ReturnToPlace(Ending ending, Vector2 playerPosition)
    {
        PlaceChange.LoadCurrentPlace();
        GLOBAL.Player.Position = playerPosition;
        // Must precede ShowPlace, which refreshes the villagers' schedules. Without a clock, the
        // time stays as it is.
        if (ending.Clock is { } clock) SystemLocator.GameClock.Set(clock.Time, clock.Date);
        if (ending.Place?.Street is { } street) yield return PlaceChange.GoTo(street); // the place has closed
        else yield return ShowPlace(ending.OnlyUnload);
        // Runs last, when the place or street is already showing.
        ending.OnComplete?.Invoke();
    }

    private static IEnumerator ShowPlace(bool onlyUnload)
    {
        GLOBAL.Player.Spawn();
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        SystemLocator.ActorSystem.RefreshSchedules();
        if (onlyUnload) SystemLocator.AudioSystem.PauseMusic(); // the cutscene decides about music
        else
        {
            SystemLocator.UISystem.ReturnToHud(); // also resumes the village
            SystemLocator.AudioSystem.PlaySceneMusic();
        }
        yield return SceneLoader.WaitForPictures();
        yield return SceneLoader.FadeIn();
    }

    private static T FindExecutor<T>(Scene scene) where T : MiniGameExecutor =>
        scene.Roots.Select(static root => root.Get<T>()).FirstOrDefault(static executor => executor is not null)
        ?? throw new InvalidOperationException($"There is no {typeof(T).Name} in {scene.Name}.");

    /// <summary>How a mini-game ends. The members are the parameters of <see cref="IApp.QuitMiniGame"/>.</summary>
    public sealed record Ending(TimeRunner? Clock, bool OnlyUnload, SceneData? Place, Action? OnComplete);
}
