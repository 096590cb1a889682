using BenchmarkDotNet.Attributes;
using core;
using environment;
using flows;
using save;

namespace bench;

/// <summary>
/// Measures loading a saved game, from the tap until the player can walk in the busiest street: at most 200 ms. The pictures are
/// already in memory here; after a real start, they are also rasterized in the background.
/// </summary>
public class LoadBench : GameBench
{
    private UserFile _saved = null!;

    [GlobalSetup]
    public void SaveInTheStreet()
    {
        Boot();
        SceneData street = Stage.Content.Get<SceneData>("Area 2");
        Stage.Pictures.IsRendering = true;
        PlayUntil(() => GLOBAL.App.PlayNewGame("Ayu"));
        PlayUntil(() => GLOBAL.App.FastTravel(street));
        PlayUntil(() => GLOBAL.CurrentScene == street);
        _saved = new UserFile { playerName = "Ayu", systemData = SystemRegistry.Snapshot() };
    }

    [IterationSetup]
    public void ReturnToMainMenu()
    {
        PlayUntil(GLOBAL.App.ToMainMenu);
        PlayUntil(() => GLOBAL.InMainMenu && IsReachable("newGame"));
        Play(seconds: 1);
    }

    [Benchmark]
    public void Continue()
    {
        GLOBAL.App.PlayFromSaveFile(_saved);
        PlayUntil(() => !GLOBAL.InMainMenu && IsReachable("phone"));
    }
}
