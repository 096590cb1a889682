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
    private bool _isMondayTold;
    private UpdateInstance? _ticking;

    /// <summary>Resets the time in <see cref="GLOBAL"/>, which may be that of a previous game.</summary>
    public GameClock() => Show();

    public bool IsRunning { get; private set; }

    public void Start()
    {
        if (IsRunning) return;

        IsRunning = true;
        _ticking = UpdateRunner.Run(Tick, () => !IsRunning, onEnd: null, "Game Time - Tick");
        Publish();
        GameEvents.RaiseTimeResumed();
    }

    public void Stop()
    {
        if (!IsRunning) return;

        _ticking?.Release();
        _ticking = null;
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
        _time = time.Exists() ? time : Refuse(time, Time._9AM);
        _date = date.Exists() ? date : Refuse(date, Date.DayOne);
        _seconds = 0;
        Publish();
        if (wasRunning) Start();
    }

    /// <summary>
    /// Advances the clock by up to a day. Listeners are only notified with the next minute, or when the clock is started or set.
    /// </summary>
    public void AddMinutes(int minutes) => (_time, _date) = Calendar.Later(_time, _date, minutes);

    // The clock waits during cutscenes and while a dialogue or another screen is open, so that reading costs no game time.
    private void Tick()
    {
        if (Stage.Current.Canvases.TakeFocus || GLOBAL.IsScenePlaying) return;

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

    private void Publish()
    {
        Show();
        GameEvents.RaiseTimeChanged();

        bool isMonday = Date.Now.GetWeekday() == Weekday.Mon, isNews = isMonday && !_isMondayTold;
        _isMondayTold = isMonday; // listeners may restart the clock
        if (isNews) GameEvents.RaiseWeekStarted();
    }

    private void Show() => (GLOBAL.CurrentTime, GLOBAL.CurrentDate) = (_time, _date);

    private static T Refuse<T>(T wrong, T instead)
    {
        Stage.Current.Log.Warning($"The game clock was set to the invalid value {wrong}. It uses {instead} instead.");
        return instead;
    }
}
