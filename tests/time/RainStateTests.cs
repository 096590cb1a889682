namespace time.tests;

public sealed class RainStateTests
{
    // Showers that last only minutes, so that each can be counted.
    private static readonly Climate s_brief = Climate(hours: 1 / 60f);

    private RainState _rain = new();
    private RandomSource _random = new(seed: 1);
    private Date _today;
    private Time _now;

    [Theory]
    [InlineData(Month.Jan, 1, "06:00", 5, 7, 3)]
    [InlineData(Month.Jul, 1, "06:00", 2, 3, 3)]
    [InlineData(Month.Jan, 14, "17:45", 2, 4, 20)]
    [InlineData(Month.Jan, 30, "23:00", 0, 0, 0)]
    public void Number_of_showers_depends_on_the_month(Month month, int day, string now, int min, int max, int latestFirstDay)
    {
        for (int seed = 0; seed < 20; seed++)
        {
            (_rain, _random) = (new RainState(), new RandomSource(seed));
            (_today, _now) = (new Date(day, month, 1), Time.Parse(now));
            List<(Date Day, Time Start)> showers = PlayMonth();

            Assert.InRange(showers.Count, min, max);
            if (max > 0) Assert.InRange(showers[0].Day.date, day, latestFirstDay);
            Assert.All(showers, static shower => Assert.InRange(shower.Start.hour, 7, 18));
        }
    }

    [Fact]
    public void Shower_skipped_by_sleeping_is_over_and_the_next_one_comes()
    {
        (_today, _now) = (new Date(1, Month.Jan, 1), new Time(6, 0));
        PlayMinute(s_brief);
        (_today, _now) = (new Date(4, Month.Jan, 1), new Time(23, 59));
        PlayMinute(s_brief);

        Assert.Equal(0, _rain.Clouds);
        Assert.InRange(PlayMonth()[0].Item1.date, 7, 9);
    }

    [Fact]
    public void Suppressed_storm_restarts_gradually_after_two_hours()
    {
        WaitForStorm(firstShower: 3);
        while (_rain.Strength < 0.9f) PlayMinute(Climate(hours: 5));
        _rain.IsHeldOff = true;
        for (int minutes = 0; minutes < 60; minutes++) PlayMinute(Climate(hours: 5));
        Assert.Equal(0, _rain.Strength);
        Assert.InRange(_rain.Clouds, 0, 0.01f);

        _rain.IsHeldOff = false;
        for (int minutes = 0; minutes < 120; minutes++) PlayMinute(Climate(hours: 5));
        Assert.Equal(0, _rain.Strength);
        Assert.InRange(_rain.Clouds, 0, 0.01f);

        PlayMinute(Climate(hours: 5));
        Assert.InRange(_rain.Strength, 0.0001f, 0.01f);
        while (_rain.Strength < 0.9f) PlayMinute(Climate(hours: 5));
    }

    [Fact]
    public void Storm_does_not_advance_twice_in_the_same_minute()
    {
        WaitForStorm(firstShower: 3);
        _rain.Advance(_today, _now, Climate(hours: 5), _random);
        float clouds = _rain.Clouds;
        _rain.Advance(_today, _now, Climate(hours: 5), _random);

        Assert.Equal(clouds, _rain.Clouds);
    }

    [Fact]
    public void Storm_grows_and_fades_gradually_and_thunders_when_strong()
    {
        WaitForStorm(firstShower: 3);
        float before = _rain.Strength, strongest = 0;
        int minutes = 1, thunderMinutes = 0;
        while (_rain.Clouds > 0)
        {
            PlayMinute(Climate(hours: 5));
            Assert.InRange(_rain.Strength, before - 0.01f, before + 0.01f);
            (before, strongest) = (_rain.Strength, Math.Max(strongest, _rain.Strength));
            minutes++;
            if (_rain.HasThunder) thunderMinutes++;
        }

        Assert.Equal(1, strongest, tolerance: 0.01f);
        Assert.InRange(minutes, 899, 901);
        Assert.InRange(thunderMinutes, 599, 601);
    }

    [Fact]
    public void Sunlight_fades_out_gradually_while_it_rains()
    {
        WaitForStorm(firstShower: 3);
        List<float> sun = [1];
        while (_rain.Clouds > 0)
        {
            sun.Add(_rain.OpacityIn(Weather.Clear));
            PlayMinute(Climate(hours: 1));
        }

        Assert.All(sun[10..^10], static fraction => Assert.Equal(0, fraction));
        Assert.All(sun.Zip(sun.Skip(1)), static pair => Assert.InRange(MathF.Abs(pair.First - pair.Second), 0, 0.2f));
    }

    [Fact]
    public void Storm_ends_in_the_next_month_which_has_its_own_showers()
    {
        WaitForStorm(firstShower: 30);
        while (_today.month == Month.Jan) PlayMinute(Climate(hours: 5));
        Assert.InRange(_rain.Clouds, 0.01f, 1);

        while (_rain.Clouds > 0) PlayMinute(Climate(hours: 5));
        Assert.Equal(1, _today.date);
        Assert.InRange(PlayMonth().Count, 2, 3);
    }

    private void WaitForStorm(int firstShower)
    {
        (_today, _now) = (new Date(1, Month.Jan, 1), new Time(6, 0));
        while (_rain.Clouds == 0) PlayMinute(Climate(hours: 5, firstShower));
    }

    private static Climate Climate(float hours, int firstShower = 3) => new()
    {
        wetMonths = [Month.Jan],
        firstShower = firstShower,
        daysBetweenShowers = 5,
        dryDaysBetweenShowers = 14,
        rainIntensityTransitionDuration = hours,
        lightRainPhaseIntensity = 0.2f,
        rainGlobalLightIntensity = 0.5f,
    };

    /// <summary>Plays to the end of the month. Returns the start of each shower.</summary>
    private List<(Date, Time)> PlayMonth()
    {
        List<(Date, Time)> showers = [];
        for (Month month = _today.month; _today.month == month;)
        {
            bool wasDry = _rain.Clouds == 0;
            (Date, Time) now = (_today, _now);
            PlayMinute(s_brief);
            if (wasDry && _rain.Clouds > 0) showers.Add(now);
        }
        return showers;
    }

    private void PlayMinute(Climate climate)
    {
        _rain.Advance(_today, _now, climate, _random);
        int next = _now.TotalMinutes() + 1;
        _now = new Time(next / 60 % 24, next % 60);
        if (next == 24 * 60) _today = _today.NextDay();
    }
}
