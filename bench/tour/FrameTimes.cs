using System.Diagnostics;
using System.Runtime.InteropServices;
using core;

namespace bench;

/// <summary>
/// Measures how long frames take, separately for those that the player sees and those behind a black or loading screen.
/// </summary>
public sealed class FrameTimes : Component
{
    private const double Late = 50;

    // CLOCK_THREAD_CPUTIME_ID on Linux.
    private const int OwnWork = 3;

    private readonly List<FrameTime> _seen = [];
    private readonly List<FrameTime> _hidden = [];
    private long _start;
    private double _workBefore;
    private string _doingBefore = "";
    private bool _wasHidden;

    /// <summary>The current activity, printed with the frames that take long.</summary>
    public string Doing { get; set; } = "";

    public static bool IsOnHerWay => Stage.Current.Scenes.Any(static scene => scene.Name is "BootScene" or "Loading");

    /// <summary>Prints a report on all frames since the last report.</summary>
    public void Tell()
    {
        Tell("visible", _seen);
        Tell("behind a black or loading screen", _hidden);
    }

    protected override void OnUpdate()
    {
        double work = WorkOfThread();
        if (_start != 0)
        {
            var frame = new FrameTime(Stopwatch.GetElapsedTime(_start).TotalMilliseconds, work - _workBefore, _doingBefore);
            (_wasHidden ? _hidden : _seen).Add(frame);
        }
        (_start, _workBefore, _doingBefore) = (Stopwatch.GetTimestamp(), work, Doing);
        _wasHidden = IsOnHerWay || Stage.Persistent.Roots.Any(static thing => thing.Get<ScreenFade>() is { Value: 1 });
    }

    private static void Tell(string which, List<FrameTime> frames)
    {
        int late = frames.Count(static frame => frame.Milliseconds > Late), own = frames.Count(static frame => frame.Work > Late);
        Console.WriteLine($"  {frames.Count} frames {which}, {late} over {Late} ms, {own} of them by CPU time alone; the longest:");
        foreach (FrameTime frame in frames.OrderByDescending(static frame => (frame.Work, frame.Milliseconds)).Take(8))
        {
            Console.WriteLine($"    {frame}");
        }
        frames.Clear();
    }

    /// <summary>
    /// CPU time of this thread in milliseconds, or 0 on systems other than Linux. Unlike elapsed time, it doesn't count how long
    /// the thread waits for its turn on a busy computer.
    /// </summary>
    private static double WorkOfThread()
    {
        if (!OperatingSystem.IsLinux()) return 0;

        _ = ReadClock(OwnWork, out ClockTime time);
        return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
    }

    [DllImport("libc.so.6", EntryPoint = "clock_gettime")]
    private static extern int ReadClock(int clock, out ClockTime time);

    private readonly record struct ClockTime(long Seconds, long Nanoseconds);

    private readonly record struct FrameTime(double Milliseconds, double Work, string Doing)
    {
        public override string ToString() => $"{Milliseconds,4:0} ms, {Work:0} ms of CPU time: {Doing}";
    }
}
