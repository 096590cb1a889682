namespace time;

/// <summary>
/// The rain of the whole village: which showers are still to come this month, and how far the one of this hour has got.
/// A shower begins with single drops, grows into a storm with thunder and dies down. Each place shows it by its
/// <see cref="WeatherSystem"/>.
/// </summary>
public sealed class RainState
{
    private const int LeastInSummer = 1;
    private const int LeastInRainySeason = 10;
    private const int FirstOfRainySeason = 5;
    private const int Week = 7;

    private readonly Queue<(int Day, Time Start)> _showers = [];
    private Month? _plannedMonth;

    // 0 is dry. At 1 it drizzles, at 2 it pours, at 3 it is over.
    private float _progress;

    /// <summary>0 is dry, 1 pours.</summary>
    public float Strength { get; private set; }

    /// <summary>How much of the sky they cover. They come with the first drops and go with the last.</summary>
    public float Clouds => Math.Min(1, Math.Min(_progress, 3 - _progress));

    public bool HasThunder => _progress > 1;

    /// <summary>How much is there of what shows in such weather.</summary>
    public float ShareOf(Weather weather) => weather switch
    {
        Weather.Any => 1,
        Weather.Clear => 1 - Clouds,
        Weather.Rainy => Clouds,
        _ => throw new ArgumentOutOfRangeException(nameof(weather), weather, null),
    };

    /// <summary>Comes once a game minute.</summary>
    public void Advance(Date today, Time now, Climate climate, Chance chance)
    {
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

    /// <summary>Whether the next shower is due. One that was missed waits for its hour on another day.</summary>
    private bool Begins(Date today, Time now)
    {
        bool isDue = _showers.TryPeek(out (int Day, Time Start) next) && today.date >= next.Day && now.IsAtOrAfter(next.Start);
        if (isDue) _showers.Dequeue();
        return isDue;
    }

    /// <summary>Draws the showers of a month by lot, from today on. The rainy season begins in July.</summary>
    private void Plan(Date today, Time now, Climate climate, Chance chance)
    {
        _plannedMonth = today.month;
        _showers.Clear();
        bool isSummer = today.month < Month.Jul;
        int lastDay = isSummer ? Date.LastOfMonth : FirstOfRainySeason;
        int count = isSummer
            ? chance.Range(LeastInSummer, climate.summerRainOccurance + 1)
            : chance.Range(LeastInRainySeason, climate.rainyRainOccurance + 1);
        for ((int Day, Time Start) last = default; count > 0; count--)
        {
            int day = chance.Range(today.date, lastDay + 1);
            if (day <= last.Day) day = Math.Min(Date.LastOfMonth, chance.Range(last.Day, last.Day + chance.Range(1, Week)));
            Time earliest = day == last.Day ? last.Start : now;
            last = (day, new Time(chance.Range(earliest.hour, 24), chance.Range(earliest.minutes, 60)));
            _showers.Enqueue(last);
        }
    }
}
