using tovarine.util;

namespace time;

/// <summary>
/// Clock of a mini-game in which hours pass within seconds, while the <see cref="GameClock"/> stands still. The game clock can be
/// set to its time afterwards.
/// </summary>
public sealed class TimeRunner(Time time, Date date, float secondsPerStep, int minutesPerStep)
{
    private float _seconds;
    private UpdateInstance? _tickUpdate;

    /// <summary>Raised after each step, with the new time and date.</summary>
    public event Action<Time, Date>? Ticked;

    public Time Time { get; private set; } = time;
    public Date Date { get; private set; } = date;

    /// <summary>Progress towards the next step, from 0 to 1.</summary>
    public float StepProgress => _seconds / secondsPerStep;

    /// <summary>The time including the progress towards the next step.</summary>
    public Time PreciseTime => Calendar.AddMinutes(Time, Date, (int)(minutesPerStep * StepProgress)).Time;

    /// <summary>Starts or continues the clock. It runs until <see cref="Stop"/>, also during cutscenes.</summary>
    public void Start() => _tickUpdate ??= UpdateRunner.Run(Tick, stopTest: static () => false, onEnd: null, "Time Runner - Tick");

    /// <summary>Pauses the clock. The progress towards the next step is kept.</summary>
    public void Stop()
    {
        _tickUpdate?.Release();
        _tickUpdate = null;
    }

    private void Tick()
    {
        _seconds += Stage.Current.DeltaSeconds;
        if (_seconds < secondsPerStep) return;

        _seconds = 0; // drops the rest of a long frame
        (Time, Date) = Calendar.AddMinutes(Time, Date, minutesPerStep);
        Ticked.RaiseSafely(Time, Date, Stage.Current.Log);
    }
}
