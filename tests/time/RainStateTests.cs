namespace time.tests;

public sealed class RainStateTests
{
    // Over within minutes, so that each shower is there to be counted.
    private static readonly Climate s_brief = Climate(hours: 1 / 60f);

    private RainState _rain = new();
    private Chance _chance = new(seed: 1);
    private Date _today;
    private Time _now;

    [Theory]
    [InlineData(Month.Jan, 1, "06:00", 5, 7, 3)]
    [InlineData(Month.Jul, 1, "06:00", 2, 3, 3)]
    [InlineData(Month.Jan, 14, "17:45", 2, 4, 20)]
    [InlineData(Month.Jan, 30, "23:00", 0, 0, 0)]
    public void Each_season_has_its_rain(Month month, int day, string now, int least, int most, int firstAtLatest)
    {
        for (int seed = 0; seed < 20; seed++)
        {
            (_rain, _chance) = (new RainState(), new Chance(seed));
            (_today, _now) = (new Date(day, month, 1), Time.Parse(now));
            List<(Date Day, Time Start)> showers = PlayMonth();

            Assert.InRange(showers.Count, least, most);
            if (most > 0) Assert.InRange(showers[0].Day.date, day, firstAtLatest);
            Assert.All(showers, static shower => Assert.InRange(shower.Start.hour, 7, 18));
        }
    }

    [Fact]
    public void A_shower_that_she_has_slept_through_is_over_and_the_next_one_comes()
    {
        (_today, _now) = (new Date(1, Month.Jan, 1), new Time(6, 0));
        PlayMinute(s_brief);
        (_today, _now) = (new Date(4, Month.Jan, 1), new Time(23, 59));
        PlayMinute(s_brief);

        Assert.Equal(0, _rain.Clouds);
        Assert.InRange(PlayMonth()[0].Item1.date, 7, 9);
    }

    [Fact]
    public void A_storm_that_is_held_off_begins_anew_two_hours_later_and_without_a_step()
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
    public void A_minute_that_the_clock_tells_twice_takes_a_storm_no_further()
    {
        WaitForStorm(firstShower: 3);
        _rain.Advance(_today, _now, Climate(hours: 5), _chance);
        float clouds = _rain.Clouds;
        _rain.Advance(_today, _now, Climate(hours: 5), _chance);

        Assert.Equal(clouds, _rain.Clouds);
    }

    [Fact]
    public void A_storm_comes_and_goes_without_a_step_and_thunders_when_it_has_grown()
    {
        WaitForStorm(firstShower: 3);
        float before = _rain.Strength, strongest = 0;
        int minutes = 1, thundery = 0;
        while (_rain.Clouds > 0)
        {
            PlayMinute(Climate(hours: 5));
            Assert.InRange(_rain.Strength, before - 0.01f, before + 0.01f);
            (before, strongest) = (_rain.Strength, Math.Max(strongest, _rain.Strength));
            minutes++;
            if (_rain.HasThunder) thundery++;
        }

        Assert.Equal(1, strongest, tolerance: 0.01f);
        Assert.InRange(minutes, 899, 901);
        Assert.InRange(thundery, 599, 601);
    }

    [Fact]
    public void While_one_sees_it_rain_the_sun_is_gone_and_it_goes_and_comes_softly()
    {
        WaitForStorm(firstShower: 3);
        List<float> sun = [1];
        while (_rain.Clouds > 0)
        {
            sun.Add(_rain.ShareOf(Weather.Clear));
            PlayMinute(Climate(hours: 1));
        }

        Assert.All(sun[10..^10], static share => Assert.Equal(0, share));
        Assert.All(sun.Zip(sun.Skip(1)), static pair => Assert.InRange(MathF.Abs(pair.First - pair.Second), 0, 0.2f));
    }

    [Fact]
    public void A_storm_rains_itself_out_in_the_new_month_which_has_rain_of_its_own()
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

    /// <summary>Plays to the end of the month. Returns when it began to rain.</summary>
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
        _rain.Advance(_today, _now, climate, _chance);
        int next = _now.TotalMinutes() + 1;
        _now = new Time(next / 60 % 24, next % 60);
        if (next == 24 * 60) _today = _today.NextDay();
    }
}
