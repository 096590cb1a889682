using System.Collections;
using core;
using screens;
using time;
using userInterface;

namespace flows;

/// <summary>Skips time, behind a picture that names the activity.</summary>
internal sealed class TimeSkip
{
    private const float ForwardSeconds = 3;

    private readonly ActivityOverlay _activity = new(Stage.Current.Theme);

    public TimeSkip() => GLOBAL.PersistentScene.Add("Activity").Add(_activity).IsEnabled = false;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;
    private static GameClock Clock => SystemLocator.GameClock;

    public IEnumerator Forward(int minutes, string actionName, Action? beforeFadeOut, Action? onComplete)
    {
        yield return SceneLoader.FadeOut();
        GLOBAL.App.Pause();
        minutes = Math.Min(minutes, Night.MinutesUntilCollapse(Time.Now));
        yield return ShowActivity(minutes, actionName);
        SystemLocator.UISystem.ReturnToHud();
        beforeFadeOut?.Invoke();
        yield return SceneLoader.FadeIn();
        onComplete?.Invoke();
        GameEvents.RaiseTimeForwarded(minutes);
    }

    public IEnumerator ForwardQuietly(int minutes, string actionName, Action? beforeFadeOut, Action? onComplete)
    {
        bool wasRunning = Clock.IsRunning;
        Clock.Stop();
        yield return SceneLoader.FadeOut();
        yield return ShowActivity(Math.Min(minutes, Night.MinutesUntilCollapse(Time.Now)), actionName);
        beforeFadeOut?.Invoke();
        yield return SceneLoader.FadeIn();
        if (wasRunning) Clock.Start();
        onComplete?.Invoke();
    }

    public void HideActivity() => _activity.IsEnabled = false;

    private IEnumerator ShowActivity(int minutes, string actionName)
    {
        _activity.Text = actionName;
        _activity.IsEnabled = true;
        for (int left = minutes; left > 0; left--) Clock.AddMinutes(1);
        yield return Wait.Seconds(ForwardSeconds);
        HideActivity();
    }
}
