using BenchmarkDotNet.Attributes;
using environment;
using screens;
using userInterface;

namespace bench;

/// <summary>Measures opening each panel and pop-up of the game, with the frame that shows it: at most 2 ms.</summary>
public class PanelBench : GameBench
{
    // The room editor needs a house, and there is none in the menu: see HomeBench.
    public static IEnumerable<Type> Panels => ViewFactories.Panels.Keys.Except([typeof(RoomEditorUI)]);

    [ParamsSource(nameof(Panels))]
    public Type Panel { get; set; } = typeof(SettingsMenu);

    [GlobalSetup]
    public void Begin() => Boot();

    [Benchmark]
    public void Open()
    {
        UISystem.Panels.Push(Panel);
        StepOnce();
        UISystem.Panels.Pop();
    }
}
