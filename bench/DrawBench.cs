using System.Numerics;
using BenchmarkDotNet.Attributes;

namespace bench;

/// <summary>Measures drawing the <see cref="BusyPlace"/> without a graphics card, as under <c>xvfb-run</c>: at most 8 ms.</summary>
[MemoryDiagnoser]
public class DrawBench
{
    private Stage _stage = null!;
    private DesktopWindow? _window;

    [GlobalSetup]
    public void Begin()
    {
        _stage = new Stage(new Platform { DataFolder = "" });
        OpenWindow();
        _stage.Frame.Size = new Vector2(1280, 720);
        _ = new BusyPlace(_stage);
        do _stage.Step(1 / 60f);
        while (_stage.Now < 2 || _stage.Pictures.IsBusy);
    }

    [GlobalCleanup]
    public void End()
    {
        _window?.Dispose();
        _stage.Dispose();
    }

    [Benchmark]
    public void Draw() => _window?.Draw();

    // Without a display, only prints a message: an exception would end all other benchmarks as well.
    private void OpenWindow()
    {
        try
        {
            _window = new DesktopWindow(_stage, "Bench");
        }
        catch (NoScreenException error)
        {
            Console.WriteLine($"// Skipped, its result means nothing: {error.Message}");
        }
    }
}
