/*
 * Drives the game by itself and measures it meanwhile. Play boots a stage in a temporary folder
 * and adds this component, whose coroutine waits for the menu, starts a new game, changes place
 * the given number of times and then quits. Meanwhile each update adds the length of the last
 * frame to one of two lists, which the reports print and empty.
 */
using System.Collections;
using System.Diagnostics;
using core;
using cutscene;
using environment;
using flows;
using time;

namespace bench;

/// <summary>
/// Plays in the real window and goes from place to place, round the whole village again and again. After each round it
/// tells how much memory the program takes, which is to stay below 500 MB, and how long its longest frames were: none that
/// she sees over 50 ms.
/// </summary>
public sealed class Tour(int changes) : Component
{
    private const float StaySeconds = 0.5f;

    private readonly List<double> _seen = [];
    private readonly List<double> _hidden = [];
    private long _frameStart;
    private bool _isHidden;

    private static bool HasMenu =>
        Stage.Current.Canvases.Find("newGame") is Widget button && Stage.Current.Canvases.CanReach(button);

    private static bool IsOnHerWay => Stage.Current.Scenes.Any(static scene => scene.Name is "BootScene" or "Loading");

    public static void Play(int changes)
    {
        string folder = Directory.CreateTempSubdirectory("pelundi-tour-").FullName;
        using (var stage = new Stage(new Machine { DataFolder = folder }))
        {
            Booting.Start(stage);
            stage.Persistent.Add("Tour").Add(new Tour(changes));
            using var window = new GameWindow(stage, "Pelundi");
            window.Play();
        }
        // Waits for the end of the block above, so that window and stage are disposed before their
        // data folder goes.
        Directory.Delete(folder, recursive: true);
    }

    protected override void OnStart() => Run(GoRound());

    protected override void OnUpdate()
    {
        // The first update has no earlier time stamp and only sets one. The list is chosen by the
        // flag from the previous update, because the measured frame began there.
        if (_frameStart != 0) (_isHidden ? _hidden : _seen).Add(Stopwatch.GetElapsedTime(_frameStart).TotalMilliseconds);
        _frameStart = Stopwatch.GetTimestamp();
        _isHidden = IsOnHerWay || Stage.Persistent.Roots.Any(static thing => thing.Get<ScreenFade>() is { Value: 1 });
    }

    private IEnumerator GoRound()
    {
        yield return Wait.Until(static () => HasMenu);
        TellStart();
        yield return Wait.Seconds(2);
        Tell("In the menu");
        SystemLocator.CutsceneSystem.TellsStory = false; // she would have to answer
        GLOBAL.App.PlayNewGame("Ayu");
        yield return Wait.Until(static () => !GLOBAL.App.IsInFlow);

        // Only places with a layout can be visited.
        SceneData[] places = [.. SystemLocator.EnvironmentSystem.AllScenes.Where(static place => place.layout is not null)];
        for (int i = 1; i <= changes; i++)
        {
            SystemLocator.GameClock.Set(Time._10AM, Date.Now); // nothing has closed yet
            // Counting from 1, a village of five places is visited in the order 1, 2, 3, 4, 0, so
            // a round is complete whenever i is divisible by five.
            yield return Wait.Until(() => GLOBAL.App.LoadArea(places[i % places.Length]));
            yield return Wait.Until(static () => !GLOBAL.App.IsInFlow);
            yield return Wait.Seconds(StaySeconds);
            if (i % places.Length == 0 || i == changes) Tell($"After {i} changes of place");
        }
        Stage.Machine.Quit();
    }

    private static void TellStart()
    {
        using Process self = Process.GetCurrentProcess();
        double seconds = (TimeProvider.System.GetLocalNow() - self.StartTime).TotalSeconds, work = self.TotalProcessorTime.TotalSeconds;
        Console.WriteLine($"The menu is there {seconds:0.00} s after the start, in which all cores have worked for {work:0.00} s.");
    }

    private void Tell(string when)
    {
        // Without a forced collection, this includes garbage that hasn't been collected yet. The
        // shift by 20 bits turns bytes into megabytes.
        long own = GC.GetTotalMemory(forceFullCollection: false);
        Console.WriteLine($"{when}: {Environment.WorkingSet >> 20} MB, {own >> 20} MB of them the game's own");
        Tell("seen", _seen);
        Tell("behind the dark or a loading screen", _hidden);
    }

    private static void Tell(string which, List<double> frames)
    {
        string longest = string.Join(", ", frames.OrderDescending().Take(5).Select(static frame => $"{frame:0}"));
        // Compares the exact time, not the rounded one: a frame of 50.3 ms counts as late but is
        // printed as 50.
        int late = frames.Count(static frame => frame > 50);
        Console.WriteLine($"  {frames.Count} frames {which}, {late} over 50 ms; the longest {longest} ms");
        // Each report thus covers just the frames since the one before.
        frames.Clear();
    }
}
