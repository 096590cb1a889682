using BenchmarkDotNet.Attributes;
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

    /// <summary>Starts the game and plays on until its boot screen has gone.</summary>
    protected void Boot()
    {
        Booting.Start(Stage);
        while (Stage.Scenes.Any(static scene => scene.Name == "BootScene")) StepOnce();
    }
}
