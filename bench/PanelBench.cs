using BenchmarkDotNet.Attributes;
using core;
using userInterface;

namespace bench;

/// <summary>Opening any panel or pop-up of the game takes at most 2 ms, with the frame that shows it.</summary>
public class PanelBench
{
    private readonly Stage _stage = new(new Machine { DataFolder = Directory.CreateTempSubdirectory("pelundi-bench-").FullName });

    public static IEnumerable<Type> Panels => ViewTemplates.Panels.Keys;

    [ParamsSource(nameof(Panels))]
    public Type Panel { get; set; } = typeof(SettingsMenu);

    [GlobalSetup]
    public void Begin()
    {
        Booting.Start(_stage);
        while (!GLOBAL.InMainMenu) _stage.Step(1 / 60f);
    }

    [Benchmark]
    public void Open()
    {
        UISystem.Panels.Push(Panel);
        _stage.Step(1 / 60f);
        UISystem.Panels.Pop();
    }
}
