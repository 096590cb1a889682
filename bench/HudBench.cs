using BenchmarkDotNet.Attributes;
using core;
using userInterface;

namespace bench;

/// <summary>What stands around the village costs at most 0.1 ms a frame, and allocates nothing while no text changes.</summary>
[MemoryDiagnoser]
public class HudBench
{
    private readonly Stage _stage = new(new Machine { DataFolder = Directory.CreateTempSubdirectory("pelundi-bench-").FullName });

    [GlobalSetup]
    public void Begin()
    {
        Booting.Start(_stage);
        while (!SystemLocator.IsReady || _stage.Scenes.Any(scene => scene.Name == "BootScene")) _stage.Step(1 / 60f);
        UISystem.Panels.Push<HUD>();
        SystemLocator.GameClock.Stop();
        foreach (Scene menu in _stage.Scenes.Where(scene => scene.Name == "MainMenu").ToArray()) menu.Unload();
        for (int i = 0; i < 100; i++) _stage.Step(1 / 60f);
    }

    [Benchmark]
    public void QuietFrame() => _stage.Step(1 / 60f);
}
