using System.Collections;
using core;
using cutscene;
using dialog;
using environment;
using time;

namespace flows;

/// <summary>
/// For developers: starts a new game at a given place and time. Removes itself when there is something to see, or when it has failed.
/// </summary>
/// <param name="placeName">Name of the place in the game, or in its file name: "Gang Kenanga", "Area 1". Null for home.</param>
/// <param name="time">Null for the early morning.</param>
/// <param name="cutsceneName">Name of a cutscene to play at once, in its own place.</param>
public sealed class QuickStart(string? placeName, Time? time, string? cutsceneName = null) : Component
{
    /// <summary>Whether the place, or the first line of the cutscene, is visible.</summary>
    public bool HasBegun { get; private set; }

    protected override void OnStart() => Run(BeginAndRemove());

    private IEnumerator BeginAndRemove()
    {
        try
        {
            yield return Begin();
        }
        finally
        {
            Object.Destroy();
        }
    }

    private IEnumerator Begin()
    {
        yield return Wait.Until(() => Stage.Scenes.All(scene => scene.Name != Booting.SceneName));
        SceneData? target = placeName is null ? GLOBAL.MotherHouseScene : Stage.Content.All<SceneData>().FirstOrDefault(Matches);
        if (target is null)
        {
            Stage.Log.Error($"There is no place \"{placeName}\".");
            yield break;
        }

        CutsceneGraph? cutscene = cutsceneName is null ? null : Stage.Content.Find<CutsceneGraph>(cutsceneName);
        if (cutsceneName is not null && cutscene?.Script is null)
        {
            Stage.Log.Error($"There is no script for a cutscene \"{cutsceneName}\".");
            yield break;
        }

        SystemLocator.CutsceneSystem.IsStoryEnabled = false;
        GLOBAL.App.PlayNewGame("Ayu");
        yield return Wait.Until(() => GLOBAL.App.FastTravel(target)); // refused until the new game has started
        if (time is { } startTime) SystemLocator.GameClock.Set(startTime, Date.Now);
        Coroutine? playback = cutscene is null ? null : SystemLocator.CutsceneSystem.DirectPlay(cutscene);
        yield return Wait.Until(() => playback is null ? !GLOBAL.App.IsInFlow : playback.IsDone || IsWaitingForPlayer);
        HasBegun = true;
    }

    private bool Matches(SceneData sceneData) =>
        placeName == sceneData.placeName.Indonesia || placeName == sceneData.placeName.English || placeName == sceneData.ShortName;

    /// <summary>Whether a line of dialogue is shown, or a cutscene waits for a tap.</summary>
    private bool IsWaitingForPlayer =>
        SystemLocator.DialogSystem.Presenter.IsSpeaking || Stage.Canvases.Find("tapHint") is { IsVisible: true };
}
