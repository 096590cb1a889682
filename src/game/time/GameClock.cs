using core;
using tovarine.util;

namespace time;

/// <summary>
/// The game's clock. A game minute takes one second. The current time is available in <see cref="GLOBAL"/>, and
/// <see cref="GameEvents.TimeChanged"/> is raised every minute. The date changes at midnight, but a new day only starts after the
/// player character has slept: see <see cref="GameEvents.DayStarted"/>.
/// </summary>
public sealed class GameClock
{
    private const float SecondsPerMinute = 1;

    private Time _time;
    private Date _date = Date.DayOne;
    private float _seconds;
    private bool _wasMonday; // when the time was last published
    private UpdateInstance? _tickUpdate;

    /// <summary>Resets the time in <see cref="GLOBAL"/>, which may be that of a previous game.</summary>
    public GameClock() => UpdateGlobalTime();

    public bool IsRunning { get; private set; }

    public void Start()
    {
        if (IsRunning) return;

        IsRunning = true;
        _tickUpdate = UpdateRunner.Run(Tick, () => !IsRunning, onEnd: null, "Game Time - Tick");
        Publish();
        GameEvents.RaiseTimeResumed();
    }

    public void Stop()
    {
        if (!IsRunning) return;

        _tickUpdate?.Release();
        _tickUpdate = null;
        IsRunning = false;
        GameEvents.RaiseTimePaused();
    }

    /// <summary>
    /// Sets the clock, and keeps it running if it was. Invalid values from a damaged save are replaced by 9:00 and by the first
    /// day.
    /// </summary>
    public void Set(Time time, Date date)
    {
        bool wasRunning = IsRunning;
        Stop();
        _time = time.IsValid() ? time : ReplaceInvalid(time, Time._9AM);
        _date = date.IsValid() ? date : ReplaceInvalid(date, Date.DayOne);
        _seconds = 0;
        Publish();
        if (wasRunning) Start();
    }

    /// <summary>
    /// Advances the clock by up to a day. Listeners are only notified with the next minute, or when the clock is started or set.
    /// </summary>
    public void AddMinutes(int minutes) => (_time, _date) = Calendar.AddMinutes(_time, _date, minutes);

    // The clock waits during cutscenes and while a dialogue or another screen is open, so that reading costs no game time.
    private void Tick()
    {
        if (Stage.Current.Canvases.HasOpenScreen || GLOBAL.IsScenePlaying) return;

        Advance(Stage.Current.DeltaSeconds);
    }

    // A long frame counts as one minute at most, and the rest is dropped, so that a hitch doesn't skip game time.
    private void Advance(float seconds)
    {
        _seconds += seconds;
        if (_seconds < SecondsPerMinute) return;

        _seconds = 0;
        AddMinutes(1);
        Publish();
    }

    /// <summary>Updates the time in <see cref="GLOBAL"/>, and raises the events for it.</summary>
    private void Publish()
    {
        UpdateGlobalTime();
        GameEvents.RaiseTimeChanged();

        bool isMonday = Date.Now.GetWeekday() == Weekday.Mon;
        bool isNewWeek = isMonday && !_wasMonday;
        _wasMonday = isMonday; // before the event, as its listeners may restart the clock, which calls this method again
        if (isNewWeek) GameEvents.RaiseWeekStarted();
    }

    private void UpdateGlobalTime() => (GLOBAL.CurrentTime, GLOBAL.CurrentDate) = (_time, _date);

    private static T ReplaceInvalid<T>(T invalid, T replacement)
    {
        Stage.Current.Log.Warning($"The game clock was set to the invalid value {invalid}. It uses {replacement} instead.");
        return replacement;
    }
}
