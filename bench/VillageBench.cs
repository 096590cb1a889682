using BenchmarkDotNet.Attributes;
using core;
using gameEvent;
using time;

namespace bench;

/// <summary>The real street, with all that belongs to it. A minute of the clock, with all who listen, takes at most 0.5 ms.</summary>
[MemoryDiagnoser]
public class VillageBench
{
    private readonly Stage _stage = new(new Machine { DataFolder = Directory.CreateTempSubdirectory("pelundi-bench-").FullName });

    [GlobalSetup]
    public void Begin()
    {
        Booting.Start(_stage);
        _stage.Persistent.Add("start").Add(new QuickStart("Area 2", Time.Parse("09:00")));
        while (_stage.Scenes.All(scene => scene.Name != "so_Scene - Area 2")) _stage.Step(1 / 60f);
        for (int i = 0; i < 300; i++) _stage.Step(1 / 60f);
    }

    [Benchmark]
    public void Step() => _stage.Step(1 / 60f);

    [Benchmark]
    public void Minute() => GameEvents.RaiseTimeChanged();
}
