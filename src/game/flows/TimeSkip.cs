/*
 * Moves the game clock forward behind a dark screen, with an overlay that names the activity. Both
 * public coroutines fade out, limit the minutes, pass through Skip and then call whileDark before
 * fading in, so its changes are in place when the world reappears. Forward pauses the whole app
 * and announces the skipped minutes, while ForwardQuietly only stops the clock.
 */
using System.Collections;
using core;
using screens;
using time;
using userInterface;

namespace flows;

/// <summary>Skips time, behind a picture that names the activity.</summary>
internal sealed class TimeSkip
{
    // Real time for which the picture is shown, however much time is skipped.
    private const float OverlaySeconds = 3;

    private readonly ActivityOverlay _overlay = new(Stage.Current.Theme);

    public TimeSkip() => GLOBAL.PersistentScene.Add("Activity").Add(_overlay).IsEnabled = false;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;
    private static GameClock Clock => SystemLocator.GameClock;

    /// <inheritdoc cref="IApp.ForwardTime"/>
    public IEnumerator Forward(int minutes, string actionName, Action? whileDark, Action? onComplete)
    {
        yield return SceneLoader.FadeOut();
        GLOBAL.App.Pause();
        // Reassigned, so that the event at the end reports the minutes really skipped, not those
        // requested.
        minutes = LimitToWakingHours(minutes);
        yield return Skip(minutes, actionName);
        SystemLocator.UISystem.ReturnToHud(); // also resumes the village
        whileDark?.Invoke();
        yield return SceneLoader.FadeIn();
        onComplete?.Invoke();
        GameEvents.RaiseTimeForwarded(minutes);
    }

    /// <inheritdoc cref="IApp.JustForwardTime"/>
    public IEnumerator ForwardQuietly(int minutes, string actionName, Action? whileDark, Action? onComplete)
    {
        // Remembered so that a clock that was already stopped stays stopped afterwards.
        bool wasRunning = Clock.IsRunning;
        Clock.Stop();
        yield return SceneLoader.FadeOut();
        yield return Skip(LimitToWakingHours(minutes), actionName);
        whileDark?.Invoke();
        yield return SceneLoader.FadeIn();
        if (wasRunning) Clock.Start();
        onComplete?.Invoke();
    }

    public void HideOverlay() => _overlay.IsEnabled = false;

    /// <summary>
    /// With 90 minutes left, a request for 120 becomes 90, and a negative one becomes 0.
    /// </summary>
    private static int LimitToWakingHours(int minutes) => Math.Clamp(minutes, 0, Night.MinutesUntilCollapse(Time.Now));

    private IEnumerator Skip(int minutes, string actionName)
    {
        _overlay.Text = actionName;
        _overlay.IsEnabled = true;
        Clock.AddMinutes(minutes);
        yield return Wait.Seconds(OverlaySeconds);
        HideOverlay();
    }
}
