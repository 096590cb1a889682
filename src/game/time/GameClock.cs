using core;
using tovarine.util;

namespace time;

/// <summary>
/// The clock of the village: a game minute for every second of play. What it shows stands in <see cref="GLOBAL"/>, and
/// <see cref="GameEvents"/> tells of every minute. The date turns at midnight, but a new day begins only when she has slept:
/// see <see cref="GameEvents.DayStarted"/>.
/// </summary>
public sealed class GameClock
{
    private const float SecondsPerMinute = 1;

    private Time _time;
    private Date _date = Date.DayOne;
    private float _seconds;
    private bool _isMondayTold;
    private UpdateInstance? _ticking;

    /// <summary>It shows the first midnight, whatever another one has shown before.</summary>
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
    /// Sets the clock. It runs on if it was running. Where a damaged save gives what no
    /// calendar has, it shows the first morning.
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

    /// <summary>Puts it forward, by a day at most. Nobody hears of it before the clock starts again or is set.</summary>
    public void AddMinutes(int minutes) => (_time, _date) = Calendar.Later(_time, _date, minutes);

    // While she reads or makes up her mind it waits: nobody falls asleep on her feet over a question.
    private void Tick()
    {
        if (Stage.Current.Canvases.TakeFocus || GLOBAL.IsScenePlaying) return;

        Advance(Stage.Current.DeltaSeconds);
    }

    // A long frame still brings a single minute, and what is left of it is dropped: a hitch must not cost her the evening.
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
        _isMondayTold = isMonday; // first: whoever hears of it may stop and start the clock
        if (isNews) GameEvents.RaiseWeekStarted();
    }

    private void Show() => (GLOBAL.CurrentTime, GLOBAL.CurrentDate) = (_time, _date);

    private static T Refuse<T>(T wrong, T instead)
    {
        Stage.Current.Log.Warning($"The clock cannot show {wrong}. It shows {instead}.");
        return instead;
    }
}
