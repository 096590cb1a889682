using BenchmarkDotNet.Attributes;
using core;
using time;

namespace bench;

/// <summary>Measures the real street with everything in it. A game minute, with all its listeners, takes at most 0.5 ms.</summary>
[MemoryDiagnoser]
public class VillageBench : GameBench
{
    [GlobalSetup]
    public void Begin()
    {
        BootInto("Area 2", Time.Parse("09:00"));
        Play(seconds: 5);
    }

    [Benchmark]
    public void Step() => StepOnce();

    [Benchmark]
    public void Minute() => GameEvents.RaiseTimeChanged();
}
