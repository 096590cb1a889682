using BenchmarkDotNet.Attributes;
using core;
using flows;
using gameEvent;

namespace bench;

/// <summary>Measures raising events for a hundred listeners, which must allocate nothing.</summary>
[MemoryDiagnoser]
public class EventBench
{
    private int _heard;

    [GlobalSetup]
    public void Listen()
    {
        _ = new Stage(new Platform { DataFolder = "" }); // its log receives errors of listeners
        EVENT.Create();
        for (int i = 0; i < 50; i++)
        {
            EVENT.Register<BootProgressEvent>(Hear);
            EVENT.Register<BootProgressEvent>(HearWith);
        }
        for (int i = 0; i < 100; i++) GameEvents.TimeChanged += Hear;
    }

    [Benchmark]
    public void Event() => EVENT.Invoke(new BootProgressEvent("", 1));

    [Benchmark]
    public void News() => GameEvents.RaiseTimeChanged();

    private void Hear() => _heard++;
    private void HearWith(BootProgressEvent progress) => _heard++;
}
