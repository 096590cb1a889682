namespace time;

/// <summary>
/// The rain in the whole village: the showers planned for the rest of the month, and the progress of the current one. A shower
/// begins with a few drops, grows into a thunderstorm and fades. <see cref="WeatherSystem"/> shows it in each place.
/// </summary>
public sealed class RainState
{
    // Showers start from 7:00 to 18:59, and not at night, when the player wouldn't see them.
    private const int FirstHour = 7, EndHour = 19;

    // Progress of a shower that has begun, but is not visible yet.
    private const float StartProgress = 0.001f;

    // Cloud cover at which sunlight has disappeared.
    private const float CloudsHidingSun = 0.1f;

    // Game minutes without rain after a shower has been held off, so that it doesn't start right after the cutscene.
    private const int DryMinutes = 120;

    private readonly Queue<(int Day, Time Start)> _showers = [];
    private Month? _plannedMonth;
    private (Date, Time)? _lastMinute;

    // Progress of the shower: 0 is dry, 1 a drizzle, 2 pouring rain, and 3 the end.
    private float _progress;
    private int _dryMinutesLeft;

    /// <summary>
    /// Holds off showers while true, and for two more hours. Then a delayed shower starts, and an interrupted one starts again
    /// from the beginning.
    /// </summary>
    public bool IsHeldOff
    {
        get;
        set
        {
            field = value;
            _dryMinutesLeft = DryMinutes;
            if (_progress == 0) return;

            _progress = StartProgress;
            Strength = 0;
        }
    }

    /// <summary>From 0 (dry) to 1 (pouring).</summary>
    public float Strength { get; private set; }

    /// <summary>Cloud cover from 0 to 1. Clouds come with the first drops and go with the last.</summary>
    public float Clouds => Math.Min(1, Math.Min(_progress, 3 - _progress));

    public bool HasThunder => _progress > 1;

    /// <summary>Opacity from 0 to 1 for objects that are visible in this weather.</summary>
    public float OpacityIn(Weather weather) => weather switch
    {
        Weather.Any => 1,
        Weather.Clear => 1 - OpacityIn(Weather.Rainy),
        Weather.Rainy => Math.Min(1, Clouds / CloudsHidingSun),
        _ => throw new ArgumentOutOfRangeException(nameof(weather), weather, null),
    };

    /// <summary>Whether it is this weather now. Any rain counts as rainy.</summary>
    public bool Is(Weather weather) => weather == Weather.Any || (weather == Weather.Rainy) == Strength > 0;

    /// <summary>
    /// Advances the rain by one game minute. Ignores further calls in the same minute: the clock also raises its event when it is
    /// started again, for example after a panel was closed.
    /// </summary>
    public void Advance(Date today, Time now, Climate climate, RandomSource random)
    {
        if (IsHeldOff || _lastMinute == (today, now)) return;

        _lastMinute = (today, now);
        if (_dryMinutesLeft > 0)
        {
            _dryMinutesLeft--;
            return;
        }
        if (_plannedMonth != today.month) Plan(today, now, climate, random);
        if (_progress == 0 && !IsShowerDue(today, now)) return;

        _progress += 1 / (60 * climate.rainIntensityTransitionDuration);
        if (_progress >= 3) _progress = 0;
        Strength = _progress switch
        {
            <= 1 => _progress * climate.lightRainPhaseIntensity,
            <= 2 => float.Lerp(climate.lightRainPhaseIntensity, 1, _progress - 1),
            _ => 3 - _progress,
        };
    }

    /// <summary>Whether the next shower starts now. Showers missed on earlier days are dropped.</summary>
    private bool IsShowerDue(Date today, Time now)
    {
        while (_showers.TryPeek(out (int Day, Time Start) missed) && missed.Day < today.date) _showers.Dequeue();
        bool isDue = _showers.TryPeek(out (int Day, Time Start) next) && next.Day == today.date && now.IsAtOrAfter(next.Start);
        if (isDue) _showers.Dequeue();
        return isDue;
    }

    /// <summary>Chooses random times for the showers in the rest of the month.</summary>
    private void Plan(Date today, Time now, Climate climate, RandomSource random)
    {
        _plannedMonth = today.month;
        _showers.Clear();
        int daysBetween = climate.wetMonths.Contains(today.month) ? climate.daysBetweenShowers : climate.dryDaysBetweenShowers;
        for (int day = climate.firstShower; day <= Date.LastOfMonth; day += random.Range(daysBetween - 1, daysBetween + 2))
        {
            var start = new Time(random.Range(FirstHour, EndHour), random.Range(0, 60));
            if (day > today.date || (day == today.date && start.IsAfter(now))) _showers.Enqueue((day, start));
        }
    }
}
