using System.Collections;
using core;
using cutscene;
using dialog;
using environment;
using time;

namespace flows;

/// <summary>For developers: starts a new game at a given place and time. Removes itself when there is something to see.</summary>
/// <param name="place">Name of the place in the game, or in its file name: "Gang Kenanga", "Area 1". Null for home.</param>
/// <param name="time">Null for the early morning.</param>
/// <param name="scene">Name of a cutscene to play at once, in its own place.</param>
public sealed class QuickStart(string? place, Time? time, string? scene = null) : Component
{
    protected override void OnStart() => Run(Begin());

    private IEnumerator Begin()
    {
        yield return Wait.Until(() => Stage.Scenes.All(scene => scene.Name != "BootScene"));
        SceneData? target = place is null ? GLOBAL.MotherHouseScene : Stage.Content.All<SceneData>().FirstOrDefault(IsMeant);
        if (target is null)
        {
            Stage.Log.Error($"There is no place \"{place}\".");
            yield break;
        }

        CutsceneGraph? story = scene is null ? null : Stage.Content.Find<CutsceneGraph>(scene);
        if (scene is not null && story?.Script is null)
        {
            Stage.Log.Error($"There is no script for a cutscene \"{scene}\".");
            yield break;
        }

        SystemLocator.CutsceneSystem.IsStoryEnabled = false;
        GLOBAL.App.PlayNewGame("Ayu");
        yield return Wait.Until(() => GLOBAL.App.FastTravel(target)); // refused until the new game has started
        if (time is { } hour) SystemLocator.GameClock.Set(hour, Date.Now);
        Coroutine? played = story is null ? null : SystemLocator.CutsceneSystem.DirectPlay(story);
        yield return Wait.Until(() => played is null ? !GLOBAL.App.IsInFlow : played.IsDone || IsReading);
        Object.Destroy();
    }

    private bool IsMeant(SceneData known) =>
        place == known.placeName.Indonesia || place == known.placeName.English || place == known.ShortName;

    /// <summary>Whether a line of dialogue is shown, or a cutscene waits for a tap.</summary>
    private bool IsReading =>
        SystemLocator.DialogSystem.Presenter.IsSpeaking || Stage.Canvases.Find("tapToGoOn") is { IsVisible: true };
}
