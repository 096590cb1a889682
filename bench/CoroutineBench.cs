using System.Collections;
using BenchmarkDotNet.Attributes;

namespace bench;

/// <summary>Measures an idle frame with a thousand waiting coroutines, which must allocate nothing.</summary>
[MemoryDiagnoser]
public class RoutineBench
{
    private readonly Stage _stage = new(new Platform { DataFolder = "" });

    [GlobalSetup]
    public void Begin()
    {
        Carrier carrier = _stage.ActiveScene.Add("carrier").Add(new Carrier());
        for (int i = 0; i < 1000; i++) carrier.Run(Sleep());
    }

    [Benchmark]
    public void Step() => _stage.Step(1 / 60f);

    private static IEnumerator Sleep()
    {
        while (true) yield return Wait.Until(() => false);
    }

    private sealed class Carrier : Component;
}
