using System.Collections;
using System.Diagnostics;
using core;
using cutscene;
using environment;
using flows;
using time;

namespace bench;

/// <summary>
/// Plays the game in its window: first each activity of the <see cref="Activities"/>, then from place to place, again and again
/// through the whole village. Prints how much memory the program takes, which must stay below 500 MB, and how long the longest
/// frames were: none that the player sees may take over 50 ms.
/// </summary>
public sealed class Tour(int changes) : Component
{
    private const float StaySeconds = 0.5f;

    private readonly FrameTimes _frames = new();

    private static bool HasMenu =>
        Stage.Current.Canvases.Find("newGame") is Widget button && Stage.Current.Canvases.CanReach(button);

    public static void Play(int changes)
    {
        string folder = Directory.CreateTempSubdirectory("pelundi-tour-").FullName;
        using (var stage = new Stage(new Platform { DataFolder = folder }))
        {
            stage.Log.Written += static line =>
            {
                if (line.Kind != LogKind.Message) Console.WriteLine(line); // an activity that fails ends too soon
            };
            Booting.Start(stage);
            stage.Persistent.Add("Tour").Add(new Tour(changes));
            using var window = new DesktopWindow(stage, "Pelundi");
            window.Run();
        }
        Directory.Delete(folder, recursive: true);
    }

    protected override void OnStart()
    {
        Object.Add(_frames);
        Run(PlayAll());
    }

    private IEnumerator PlayAll()
    {
        _frames.Activity = "the start";
        yield return Wait.Until(static () => HasMenu);
        PrintStartTime();
        _frames.Activity = "the menu";
        yield return Wait.Seconds(2);
        PrintMemory("In the menu");
        SystemLocator.CutsceneSystem.IsStoryEnabled = false; // cutscenes would wait for answers
        _frames.Activity = "a new game";
        GLOBAL.App.PlayNewGame("Ayu");
        yield return Wait.Until(static () => !GLOBAL.App.IsInFlow);
        foreach ((string name, IEnumerator play) in new Activities(Stage).All)
        {
            _frames.Activity = name;
            yield return play;
        }
        PrintMemory("After all activities");

        SceneData[] places = [.. SystemLocator.EnvironmentSystem.AllScenes.Where(static place => place.layout is not null)];
        for (int i = 1; i <= changes; i++)
        {
            SceneData place = places[i % places.Length];
            _frames.Activity = $"{place}";
            SystemLocator.GameClock.Set(Time._10AM, Date.Now); // no place has closed yet
            yield return Wait.Until(() => GLOBAL.App.LoadArea(place));
            yield return Wait.Until(static () => !GLOBAL.App.IsInFlow);
            yield return Wait.Seconds(StaySeconds);
            if (i % places.Length == 0 || i == changes) PrintMemory($"After {i} changes of place");
        }
        Stage.Platform.Quit();
    }

    private static void PrintStartTime()
    {
        using Process process = Process.GetCurrentProcess();
        double seconds = (TimeProvider.System.GetLocalNow() - process.StartTime).TotalSeconds;
        double cpuSeconds = process.TotalProcessorTime.TotalSeconds;
        Console.WriteLine($"The menu appeared after {seconds:0.00} s, with {cpuSeconds:0.00} s of CPU time on all cores.");
    }

    private void PrintMemory(string moment)
    {
        long managedBytes = GC.GetTotalMemory(forceFullCollection: false);
        Console.WriteLine($"{moment}: {Environment.WorkingSet >> 20} MB, {managedBytes >> 20} MB of them managed");
        _frames.PrintReport();
    }
}
