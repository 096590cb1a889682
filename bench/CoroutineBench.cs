/*
 * Starts a thousand coroutines on one component of the active scene, then measures single steps of
 * the stage. Each waits for a condition that stays false, so none ends and the load is the same in
 * every step.
 */
using System.Collections;
using BenchmarkDotNet.Attributes;

namespace bench;

/// <summary>Measures an idle frame with a thousand waiting coroutines, which must allocate nothing.</summary>
[MemoryDiagnoser]
public class CoroutineBench
{
    private readonly Stage _stage = new(new Platform { DataFolder = "" });

    [GlobalSetup]
    public void Begin()
    {
        CoroutineHost coroutineHost = _stage.ActiveScene.Add("coroutines").Add(new CoroutineHost());
        for (int i = 0; i < 1000; i++) coroutineHost.Run(Sleep());
    }

    [Benchmark]
    public void Step() => _stage.Step(1 / 60f);

    private static IEnumerator Sleep()
    {
        while (true) yield return Wait.Until(() => false);
    }

    private sealed class CoroutineHost : Component;
}
