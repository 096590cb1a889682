using BenchmarkDotNet.Attributes;

namespace bench;

/// <summary>Measures a step of the <see cref="BusyPlace"/>: at most 1 ms, without allocations.</summary>
[MemoryDiagnoser]
public class WorldBench
{
    private readonly Stage _stage = new(new Platform { DataFolder = "" });

    [GlobalSetup]
    public void Begin()
    {
        _ = new BusyPlace(_stage);
        for (int i = 0; i < 120; i++) Step();
    }

    [Benchmark]
    public void Step() => _stage.Step(1 / 60f);
}
