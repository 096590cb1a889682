using BenchmarkDotNet.Attributes;
using core;
using environment;

namespace bench;

/// <summary>
/// Measures two changes of place: from the busiest street into the library and back. Fades don't count. No frame may take longer
/// than 150 ms.
/// </summary>
public class PlaceBench : GameBench
{
    private TimeSpan _longest;

    [GlobalSetup]
    public void Begin()
    {
        Stage.Pictures.IsRendering = true;
        BootInto("Area 2");
    }

    [GlobalCleanup(Target = nameof(ThereAndBack))]
    public void PrintLongestFrame()
    {
        Console.WriteLine($"// The longest frame took {_longest.TotalMilliseconds:0.0} ms.");
        End();
    }

    [Benchmark]
    public void ThereAndBack()
    {
        GoTo("Perpus");
        GoTo("Area 2");
    }

    private void GoTo(string place)
    {
        while (!GLOBAL.App.LoadArea(Stage.Content.Get<SceneData>(place))) Step();
        while (GLOBAL.App.IsInFlow) Step();
    }

    private void Step()
    {
        long start = TimeProvider.System.GetTimestamp();
        Stage.Step(Stage.Pictures.IsBusy ? 0 : 1 / 60f);
        TimeSpan took = TimeProvider.System.GetElapsedTime(start);
        if (took > _longest) _longest = took;
    }
}
