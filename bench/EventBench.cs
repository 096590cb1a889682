/*
 * Registers listeners once, then measures raising one event of each kind: through EVENT, which
 * carries an object, and through GameEvents. The listeners only increase a counter, so the time
 * goes almost entirely into the calls.
 */
using BenchmarkDotNet.Attributes;
using core;
using flows;
using gameEvent;

namespace bench;

/// <summary>Measures raising events for a hundred listeners, which must allocate nothing.</summary>
[MemoryDiagnoser]
public class EventBench
{
    private int _callCount;

    [GlobalSetup]
    public void Register()
    {
        _ = new Stage(new Platform { DataFolder = "" }); // its log receives errors of listeners
        EVENT.Create();
        for (int i = 0; i < 50; i++)
        {
            // Half the listeners ignore the event and half receive it; together one Invoke reaches
            // 100.
            EVENT.Register<BootProgressEvent>(Count);
            EVENT.Register<BootProgressEvent>(CountEvent);
        }
        for (int i = 0; i < 100; i++) GameEvents.TimeChanged += Count;
    }

    [Benchmark]
    public void Event() => EVENT.Invoke(new BootProgressEvent("", 1));

    [Benchmark]
    public void GameEvent() => GameEvents.RaiseTimeChanged();

    private void Count() => _callCount++;
    private void CountEvent(BootProgressEvent progress) => _callCount++;
}
