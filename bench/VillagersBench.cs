using actor;
using BenchmarkDotNet.Attributes;
using core;
using environment;
using time;

namespace bench;

/// <summary>
/// Measures the square at noon, with twenty villagers who follow their schedules, some of them on their way. A whole frame takes
/// at most 0.2 ms, without allocations. If all villagers set out in the same minute, that takes at most 5 ms.
/// </summary>
[MemoryDiagnoser]
public class VillagersBench : GameBench
{
    private const int Frames = 600;

    private readonly List<SceneData> _route = [];

    [GlobalSetup]
    public void Begin()
    {
        BootInto("Area 2", Time.Parse("09:00"));
        Play(seconds: 100); // warm-up for the JIT compiler
        foreach (WorldNpcActor villager in SystemLocator.ActorSystem.worldActors) SystemLocator.ActorSystem.UnlockActor(villager.Data);
    }

    [IterationSetup(Target = nameof(FrameAtNoon))]
    public void SetClockToNoon()
    {
        SystemLocator.GameClock.Set(Time.Parse("11:59"), Date.DayOne);
        SystemLocator.GameClock.Set(Time.Parse("12:00"), Date.DayOne);
        Play(seconds: 0.2f);
    }

    [Benchmark(OperationsPerInvoke = Frames)]
    public void FrameAtNoon()
    {
        for (int i = 0; i < Frames; i++) StepOnce();
    }

    [Benchmark]
    public void AllRoutesAtOnce()
    {
        EnvironmentSystem environment = SystemLocator.EnvironmentSystem;
        foreach (WorldNpcActor villager in SystemLocator.ActorSystem.worldActors)
        {
            if (villager.Scene is not { } place) continue;
            environment.FindRoute(place, GLOBAL.MotherHouseScene, _route);
            environment.FindPath(place, villager.Position, EnvironmentSystem.GetGatePosition(place, place.doors[^1].to), callback: null);
        }
    }
}
