using System.Diagnostics;
using System.Runtime.InteropServices;
using core;

namespace bench;

/// <summary>How long frames take while she sees them, and behind the dark or a loading screen.</summary>
public sealed class FrameTimes : Component
{
    private const double Late = 50;

    // What Linux calls CLOCK_THREAD_CPUTIME_ID.
    private const int OwnWork = 3;

    private readonly List<FrameTime> _seen = [];
    private readonly List<FrameTime> _hidden = [];
    private long _start;
    private double _workBefore;
    private string _doingBefore = "";
    private bool _wasHidden;

    /// <summary>What happens now: it is told with the frames that it makes long.</summary>
    public string Doing { get; set; } = "";

    public static bool IsOnHerWay => Stage.Current.Scenes.Any(static scene => scene.Name is "BootScene" or "Loading");

    /// <summary>Tells of all frames since it was last asked.</summary>
    public void Tell()
    {
        Tell("seen", _seen);
        Tell("behind the dark or a loading screen", _hidden);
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
        Console.WriteLine($"  {frames.Count} frames {which}, {late} over {Late} ms, {own} of them by their own work; the longest:");
        foreach (FrameTime frame in frames.OrderByDescending(static frame => (frame.Work, frame.Milliseconds)).Take(8))
        {
            Console.WriteLine($"    {frame}");
        }
        frames.Clear();
    }

    /// <summary>
    /// For how many milliseconds this thread has worked: on a crowded machine it often waits for its turn, and that is no fault
    /// of the game. Other systems than Linux do not say.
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
        public override string ToString() => $"{Milliseconds,4:0} ms, {Work:0} of them work: {Doing}";
    }
}
