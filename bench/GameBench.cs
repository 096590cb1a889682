using BenchmarkDotNet.Attributes;
using core;
using cutscene;
using flows;

namespace bench;

/// <summary>Measures something in the real game, on a data folder of its own.</summary>
public abstract class GameBench
{
    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-bench-").FullName;

    protected GameBench() => Stage = new Stage(new Machine { DataFolder = _folder });

    protected Stage Stage { get; }

    [GlobalCleanup]
    public void End()
    {
        Stage.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    protected void StepOnce() => Stage.Step(1 / 60f);

    protected bool Has(string name) => Stage.Canvases.Find(name) is Widget widget && Stage.Canvases.CanReach(widget);

    /// <summary>As fast as the computer can: the fades take no time then.</summary>
    protected void PlayUntil(Func<bool> done)
    {
        while (!done()) Stage.Step(Stage.Pictures.IsBusy ? 0 : 1 / 60f);
    }

    /// <summary>Starts the game and plays on until its boot screen has gone. A new life has no story: nobody would answer.</summary>
    protected void Boot()
    {
        Booting.Start(Stage);
        while (Stage.Scenes.Any(static scene => scene.Name == "BootScene")) StepOnce();
        SystemLocator.CutsceneSystem.TellsStory = false;
    }
}
