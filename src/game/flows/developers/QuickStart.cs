using System.Collections;
using core;
using cutscene;
using dialog;
using environment;
using time;

namespace flows;

/// <summary>Begins a game by itself, where and when a developer wants to see something. It is gone as soon as there is.</summary>
/// <param name="place">As its file or the game calls it: "Area 1", "Gang Kenanga". Without one it is at home.</param>
/// <param name="time">Without one it is early in the morning.</param>
/// <param name="scene">A scene of her story that plays there at once. It knows its own place.</param>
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
            Stage.Log.Error($"Nobody has staged a scene \"{scene}\".");
            yield break;
        }

        SystemLocator.CutsceneSystem.TellsStory = false;
        GLOBAL.App.PlayNewGame("Ayu");
        yield return Wait.Until(() => GLOBAL.App.FastTravel(target)); // as soon as she has arrived at home
        if (time is { } hour) SystemLocator.GameClock.Set(hour, Date.Now);
        Routine? played = story is null ? null : SystemLocator.CutsceneSystem.DirectPlay(story);
        yield return Wait.Until(() => played is null ? !GLOBAL.App.IsInFlow : played.IsDone || IsReading);
        Object.Destroy();
    }

    private bool IsMeant(SceneData known) =>
        place == known.placeName.Indonesia || place == known.placeName.English || $"so_Scene - {place}" == known.name;

    /// <summary>Somebody talks, or the scene waits until she goes on.</summary>
    private bool IsReading =>
        SystemLocator.DialogSystem.Presenter.IsSpeaking || Stage.Canvases.Find("tapToGoOn") is { IsVisible: true };
}
