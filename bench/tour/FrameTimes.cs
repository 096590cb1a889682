using System.Diagnostics;
using System.Runtime.InteropServices;
using core;

namespace bench;

/// <summary>
/// Measures how long frames take, separately for those that the player sees and those behind a black or loading screen.
/// </summary>
public sealed class FrameTimes : Component
{
    private const double LateMilliseconds = 50;
    private const int FramesInReport = 8;

    // CLOCK_THREAD_CPUTIME_ID on Linux.
    private const int ThreadCpuClock = 3;

    private readonly List<FrameTime> _visibleFrames = [];
    private readonly List<FrameTime> _hiddenFrames = [];
    private long _start;
    private double _previousCpuTime;
    private string _previousActivity = "";
    private bool _wasHidden;

    /// <summary>The current activity, printed with the frames that take long.</summary>
    public string Activity { get; set; } = "";

    public static bool IsLoading => Stage.Current.Scenes.Any(static scene => scene.Name is "BootScene" or "Loading");

    /// <summary>Prints a report on all frames since the last report.</summary>
    public void PrintReport()
    {
        PrintReport("visible", _visibleFrames);
        PrintReport("behind a black or loading screen", _hiddenFrames);
    }

    protected override void OnUpdate()
    {
        double cpuTime = GetThreadCpuMilliseconds();
        if (_start != 0)
        {
            double milliseconds = Stopwatch.GetElapsedTime(_start).TotalMilliseconds;
            var frame = new FrameTime(milliseconds, cpuTime - _previousCpuTime, _previousActivity);
            (_wasHidden ? _hiddenFrames : _visibleFrames).Add(frame);
        }
        _start = Stopwatch.GetTimestamp();
        _previousCpuTime = cpuTime;
        _previousActivity = Activity;
        _wasHidden = IsLoading || Stage.Persistent.Roots.Any(static root => root.Get<ScreenFade>() is { Value: 1 });
    }

    private static void PrintReport(string description, List<FrameTime> frames)
    {
        int lateCount = frames.Count(static frame => frame.Milliseconds > LateMilliseconds);
        int busyCount = frames.Count(static frame => frame.CpuMilliseconds > LateMilliseconds);
        Console.WriteLine($"  {frames.Count} frames {description}, {lateCount} over {LateMilliseconds} ms,"
            + $" {busyCount} of them by CPU time alone; the longest:");
        IEnumerable<FrameTime> longest = frames.OrderByDescending(static frame => (frame.CpuMilliseconds, frame.Milliseconds));
        foreach (FrameTime frame in longest.Take(FramesInReport)) Console.WriteLine($"    {frame}");
        frames.Clear();
    }

    /// <summary>
    /// CPU time of this thread in milliseconds, or 0 on systems other than Linux. Unlike elapsed time, it doesn't count how long
    /// the thread waits for its turn on a busy computer.
    /// </summary>
    private static double GetThreadCpuMilliseconds()
    {
        if (!OperatingSystem.IsLinux()) return 0;

        _ = ReadClock(ThreadCpuClock, out ClockTime time);
        return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
    }

    [DllImport("libc.so.6", EntryPoint = "clock_gettime")]
    private static extern int ReadClock(int clock, out ClockTime time);

    private readonly record struct ClockTime(long Seconds, long Nanoseconds);

    private readonly record struct FrameTime(double Milliseconds, double CpuMilliseconds, string Activity)
    {
        public override string ToString() => $"{Milliseconds,4:0} ms, {CpuMilliseconds:0} ms of CPU time: {Activity}";
    }
}
