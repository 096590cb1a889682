namespace time;

/// <summary>
/// The rain of the whole village: which showers are still to come this month, and how far the one of this hour has got.
/// A shower begins with single drops, grows into a storm with thunder and dies down. Each place shows it by its
/// <see cref="WeatherSystem"/>.
/// </summary>
public sealed class RainState
{
    // Nobody would see it rain at night.
    private const int EarliestHour = 7, LatestHour = 19;

    private const float FirstDrop = 0.001f;

    // When a few drops fall, the sun is gone, although it will yet be darker.
    private const float CloudsBeforeSun = 0.1f;

    // Long enough that nobody sees the sun come out for a feast alone.
    private const int DryMinutes = 120;

    private readonly Queue<(int Day, Time Start)> _showers = [];
    private Month? _plannedMonth;
    private (Date, Time)? _lastMinute;

    // 0 is dry. At 1 it drizzles, at 2 it pours, at 3 it is over.
    private float _progress;
    private int _dryMinutes;

    /// <summary>
    /// No shower comes as long as this holds, nor in the next two hours. Then comes the one that has waited, and one that was there
    /// begins anew with single drops.
    /// </summary>
    public bool IsHeldOff
    {
        get;
        set
        {
            field = value;
            _dryMinutes = DryMinutes;
            if (_progress > 0) (_progress, Strength) = (FirstDrop, 0);
        }
    }

    /// <summary>0 is dry, 1 pours.</summary>
    public float Strength { get; private set; }

    /// <summary>How much of the sky they cover. They come with the first drops and go with the last.</summary>
    public float Clouds => Math.Min(1, Math.Min(_progress, 3 - _progress));

    public bool HasThunder => _progress > 1;

    /// <summary>How much is there of what shows in such weather.</summary>
    public float ShareOf(Weather weather) => weather switch
    {
        Weather.Any => 1,
        Weather.Clear => 1 - ShareOf(Weather.Rainy),
        Weather.Rainy => Math.Min(1, Clouds / CloudsBeforeSun),
        _ => throw new ArgumentOutOfRangeException(nameof(weather), weather, null),
    };

    /// <summary>Whether it is such weather now. The first drop makes it rainy.</summary>
    public bool Is(Weather weather) => weather == Weather.Any || (weather == Weather.Rainy) == Strength > 0;

    /// <summary>Takes it on by a game minute. The clock may tell of the same one again, as when she has closed a panel.</summary>
    public void Advance(Date today, Time now, Climate climate, Chance chance)
    {
        if (IsHeldOff || _lastMinute == (today, now)) return;

        _lastMinute = (today, now);
        if (_dryMinutes > 0)
        {
            _dryMinutes--;
            return;
        }
        if (_plannedMonth != today.month) Plan(today, now, climate, chance);
        if (_progress == 0 && !Begins(today, now)) return;

        _progress += 1 / (60 * climate.rainIntensityTransitionDuration);
        if (_progress >= 3) _progress = 0;
        Strength = _progress switch
        {
            <= 1 => _progress * climate.lightRainPhaseIntensity,
            <= 2 => float.Lerp(climate.lightRainPhaseIntensity, 1, _progress - 1),
            _ => 3 - _progress,
        };
    }

    /// <summary>Whether the next shower is due. One that was missed is over the next day.</summary>
    private bool Begins(Date today, Time now)
    {
        while (_showers.TryPeek(out (int Day, Time Start) missed) && missed.Day < today.date) _showers.Dequeue();
        bool isDue = _showers.TryPeek(out (int Day, Time Start) next) && next.Day == today.date && now.IsAtOrAfter(next.Start);
        if (isDue) _showers.Dequeue();
        return isDue;
    }

    /// <summary>Draws the showers of a month by lot, from now on.</summary>
    private void Plan(Date today, Time now, Climate climate, Chance chance)
    {
        _plannedMonth = today.month;
        _showers.Clear();
        int daysBetween = climate.wetMonths.Contains(today.month) ? climate.daysBetweenShowers : climate.dryDaysBetweenShowers;
        for (int day = climate.firstShower; day <= Date.LastOfMonth; day += chance.Range(daysBetween - 1, daysBetween + 2))
        {
            var start = new Time(chance.Range(EarliestHour, LatestHour), chance.Range(0, 60));
            if (day > today.date || (day == today.date && start.IsAfter(now))) _showers.Enqueue((day, start));
        }
    }
}
