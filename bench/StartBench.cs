using BenchmarkDotNet.Attributes;
using flows;

namespace bench;

/// <summary>
/// Measures the time from the start of the game to its main menu, with all pictures: well under a second. A real start, which
/// includes the runtime and the window, must take at most 1.5 s. Time for the player to read doesn't count.
/// </summary>
public class StartBench
{
    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-bench-").FullName;

    [GlobalCleanup]
    public void Remove() => Directory.Delete(_folder, recursive: true);

    [Benchmark]
    public void StartToMainMenu()
    {
        using var stage = new Stage(new Platform { DataFolder = _folder });
        stage.Pictures.IsRendering = true;
        Booting.Start(stage);
        while (!HasMenu(stage)) stage.Step(stage.Pictures.IsBusy ? 0 : 1 / 60f);
    }

    private static bool HasMenu(Stage stage) => stage.Canvases.Find("newGame") is Widget button && stage.Canvases.CanReach(button);
}
