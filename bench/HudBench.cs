using BenchmarkDotNet.Attributes;
using core;
using screens;
using time;
using userInterface;

namespace bench;

/// <summary>Measures the HUD: at most 0.1 ms per frame, without allocations while no text changes.</summary>
[MemoryDiagnoser]
public class HudBench : GameBench
{
    [GlobalSetup]
    public void Begin()
    {
        Boot();
        UISystem.Panels.Push<HUD>();
        SystemLocator.GameClock.Stop();
        foreach (Scene menu in Stage.Scenes.Where(scene => scene.Name == "MainMenu").ToArray()) menu.Unload();
        Play(seconds: 2);
    }

    [Benchmark]
    public void IdleFrame() => StepOnce();
}
