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
    [InlineData(Month.Jan, 1, "06:00", 1, 2, 30)]
    [InlineData(Month.Jun, 14, "17:45", 1, 2, 30)]
    [InlineData(Month.Jul, 1, "06:00", 10, 15, 5)]
    [InlineData(Month.Des, 1, "00:00", 10, 15, 5)]
    [InlineData(Month.Oct, 6, "08:20", 10, 15, 6)]     // too late for the first rain of the season: it comes at once
    [InlineData(Month.Nov, 17, "10:30", 10, 15, 17)]
    public void Each_season_has_its_rain_from_the_hour_on_that_it_is_planned(
        Month month, int day, string now, int least, int most, int firstAtLatest)
    {
        Time planned = Time.Parse(now);
        for (int seed = 0; seed < 20; seed++)
        {
            (_rain, _chance) = (new RainState(), new Chance(seed));
            (_today, _now) = (new Date(day, month, 1), planned);
            List<(Date Day, Time Start)> showers = PlayMonth();

            Assert.InRange(showers.Count, least, most);
            Assert.InRange(showers[0].Day.date, day, firstAtLatest);
            Assert.All(showers, shower => Assert.True(shower.Start.IsAtOrAfter(planned), $"{shower}"));
        }
    }

    [Fact]
    public void A_storm_comes_and_goes_without_a_step_and_thunders_when_it_has_grown()
    {
        (_today, _now) = (new Date(30, Month.Jul, 1), new Time(23, 59));
        float before = 0, strongest = 0;
        int minutes = 0, thundery = 0;
        do
        {
            _rain.Advance(_today, _now, Climate(hours: 5), _chance);
            Assert.InRange(_rain.Strength, before - 0.01f, before + 0.01f);
            (before, strongest) = (_rain.Strength, Math.Max(strongest, _rain.Strength));
            minutes++;
            if (_rain.HasThunder) thundery++;
        }
        while (_rain.Clouds > 0);

        Assert.Equal(1, strongest, tolerance: 0.01f);
        Assert.InRange(minutes, 899, 901);
        Assert.InRange(thundery, 599, 601);
    }

    [Fact]
    public void A_storm_rains_itself_out_in_the_new_month_which_has_rain_of_its_own()
    {
        (_today, _now) = (new Date(30, Month.Jun, 1), new Time(18, 0));
        while (_today.month == Month.Jun) PlayMinute(Climate(hours: 5));
        float clouds = _rain.Clouds;
        PlayMinute(Climate(hours: 5));
        Assert.InRange(_rain.Clouds, 0.01f, clouds + 0.01f);

        while (_rain.Clouds > 0) PlayMinute(Climate(hours: 5));
        Assert.Equal(1, _today.date);
        Assert.InRange(PlayMonth().Count, 9, 15);
    }

    private static Climate Climate(float hours) => new()
    {
        summerRainOccurance = 2,
        rainyRainOccurance = 15,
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
