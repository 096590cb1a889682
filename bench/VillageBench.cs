using BenchmarkDotNet.Attributes;
using core;
using flows;
using time;

namespace bench;

/// <summary>The real street, with all that belongs to it. A minute of the clock, with all who listen, takes at most 0.5 ms.</summary>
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
