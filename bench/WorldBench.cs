using BenchmarkDotNet.Attributes;

namespace bench;

/// <summary>A step of the busiest place takes at most 1 ms and allocates nothing.</summary>
[MemoryDiagnoser]
public class WorldBench
{
    private readonly Stage _stage = new(new Machine { DataFolder = "" });

    [GlobalSetup]
    public void Begin()
    {
        _ = new BusyPlace(_stage);
        for (int i = 0; i < 120; i++) Step();
    }

    [Benchmark]
    public void Step() => _stage.Step(1 / 60f);
}
