using tovarine.util;

namespace time;

/// <summary>
/// A clock of its own for a mini-game: hours pass there in a moment, while the village stands still. When she leaves, the
/// <see cref="GameClock"/> can be set by it.
/// </summary>
public sealed class TimeRunner(Time time, Date date, float secondsPerStep, int minutesPerStep)
{
    private float _seconds;
    private UpdateInstance? _ticking;

    /// <summary>It has gone a step further, and shows this now.</summary>
    public event Action<Time, Date>? Ticked;

    public Time Time { get; private set; } = time;
    public Date Date { get; private set; } = date;

    /// <summary>How much of the next step has passed: from 0 to 1.</summary>
    public float StepShare => _seconds / secondsPerStep;

    /// <summary>How late it is on the way to the next step.</summary>
    public Time Minute => Calendar.Later(Time, Date, (int)(minutesPerStep * StepShare)).Time;

    public void Start() => _ticking ??= UpdateRunner.Run(Tick, stopTest: static () => false, onEnd: null, "Time Runner - Tick");

    /// <summary>Until it is started again. What has passed of a step is not lost.</summary>
    public void Stop()
    {
        _ticking?.Release();
        _ticking = null;
    }

    private void Tick()
    {
        _seconds += Stage.Current.DeltaSeconds;
        if (_seconds < secondsPerStep) return;

        _seconds = 0;
        (Time, Date) = Calendar.Later(Time, Date, minutesPerStep);
        Ticked.Tell(Time, Date, Stage.Current.Log);
    }
}
