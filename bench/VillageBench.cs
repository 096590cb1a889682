using BenchmarkDotNet.Attributes;
using core;
using flows;
using time;

namespace bench;

/// <summary>Measures the real street with everything in it. A game minute, with all its listeners, takes at most 0.5 ms.</summary>
[MemoryDiagnoser]
public class VillageBench : GameBench
{
    [GlobalSetup]
    public void Begin()
    {
        Stage.Persistent.Add("Quick start").Add(new QuickStart("Area 2", Time.Parse("09:00")));
        Boot();
        while (Stage.Scenes.All(static scene => scene.Name != "so_Scene - Area 2")) StepOnce();
        for (int i = 0; i < 300; i++) StepOnce();
    }

    [Benchmark]
    public void Step() => StepOnce();

    [Benchmark]
    public void Minute() => GameEvents.RaiseTimeChanged();
}
