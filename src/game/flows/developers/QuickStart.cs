using System.Collections;
using core;
using environment;
using time;

namespace flows;

/// <summary>Begins a game by itself, where and when a developer wants to see something.</summary>
/// <param name="place">As in the names of the places: "Warteg". Without one it is at home.</param>
/// <param name="time">Without one it is early in the morning.</param>
public sealed class QuickStart(string? place, Time? time) : Component
{
    protected override void OnStart() => Run(Begin());

    private IEnumerator Begin()
    {
        yield return Wait.Until(() => Stage.Scenes.All(scene => scene.Name != "BootScene"));
        SceneData? target = GLOBAL.MotherHouseScene;
        if (place is not null && !SystemLocator.EnvironmentSystem.TryGetScene($"so_Scene - {place}", out target))
        {
            Stage.Log.Error($"There is no place \"{place}\".");
            yield break;
        }

        GLOBAL.App.PlayNewGame("Ayu");
        yield return Wait.Until(() => GLOBAL.App.FastTravel(target)); // as soon as she has arrived at home
        if (time is { } hour) SystemLocator.GameClock.Set(hour, Date.Now);
    }
}
