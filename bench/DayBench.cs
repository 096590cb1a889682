using actor;
using BenchmarkDotNet.Attributes;
using core;
using time;

namespace bench;

/// <summary>
/// Measures a day with all villagers in the village, one game minute per frame, and the night: at most 160 ms, so that a year
/// takes a minute.
/// </summary>
public class DayBench : GameBench
{
    [GlobalSetup]
    public void Begin()
    {
        BootInto("Area 2", Time._6AM);
        foreach (WorldNpcActor villager in SystemLocator.ActorSystem.worldActors) SystemLocator.ActorSystem.UnlockActor(villager.Data);
    }

    [Benchmark]
    public void Day()
    {
        Date today = Date.Now;
        while (Date.Now == today) Stage.Step(1);
        GLOBAL.App.ToNextDay();
        do StepOnce();
        while (GLOBAL.App.IsInFlow);
    }
}
