namespace time.tests;

public sealed class RainStateTests
{
    private const int MinutesPerHour = 60;

    // For tests whose result is the same with all random numbers.
    private const int AnySeed = 1;

    private static readonly Date s_firstOfJanuary = new(1, Month.Jan, 1);

    // Showers that last only three minutes, so that each can be counted.
    private static readonly Climate s_brief = Climate(phaseHours: 1 / 60f);

    // Showers of fifteen hours: five until it drizzles, five until it pours, and five until it is dry.
    private static readonly Climate s_long = Climate(phaseHours: 5);

    private RainState _rain = new();
    private RandomSource _random = new(AnySeed);
    private Date _today = s_firstOfJanuary;
    private Time _now = Time._6AM;

    [Theory]
    [InlineData(Month.Jan, 5, 7)] // a wet month
    [InlineData(Month.Jul, 2, 3)]
    public void Number_of_showers_depends_on_the_month(Month month, int min, int max)
    {
        for (int seed = 0; seed < 20; seed++)
        {
            BeginAt(new Date(1, month, 1), Time._6AM, seed);

            Assert.InRange(PlayMonth().Count, min, max);
        }
    }

    [Fact]
    public void Showers_begin_only_during_the_day()
    {
        for (int seed = 0; seed < 20; seed++)
        {
            BeginAt(s_firstOfJanuary, Time._6AM, seed);

            Assert.All(PlayMonth(), static shower => Assert.InRange(shower.Start.hour, 7, 18));
        }
    }

    [Fact]
    public void Game_that_continues_in_the_middle_of_a_month_gets_the_remaining_showers()
    {
        for (int seed = 0; seed < 20; seed++)
        {
            BeginAt(new Date(14, Month.Jan, 1), new Time(17, 45), seed);
            List<(Date Day, Time Start)> showers = PlayMonth();

            Assert.InRange(showers.Count, 2, 4);
            Assert.InRange(showers[0].Day.date, 14, 20);
        }
    }

    [Fact]
    public void No_shower_is_left_on_the_last_evening_of_a_month()
    {
        BeginAt(new Date(30, Month.Jan, 1), new Time(23, 0), AnySeed);

        Assert.Empty(PlayMonth());
    }

    [Fact]
    public void Shower_skipped_by_sleeping_is_over_and_the_next_one_comes()
    {
        PlayMinute(s_brief);
        _today = new Date(4, Month.Jan, 1); // the first shower was on the 3rd
        _now = new Time(23, 59);
        PlayMinute(s_brief);

        Assert.Equal(0, _rain.Clouds);
        Assert.InRange(PlayMonth()[0].Day.date, 7, 9);
    }

    [Fact]
    public void Held_off_shower_stops_at_once()
    {
        PlayUntilPouring();

        _rain.IsHeldOff = true;
        PlayMinutes(60);

        AssertDry();
    }

    [Fact]
    public void Held_off_shower_begins_anew_two_hours_later()
    {
        PlayUntilPouring();
        _rain.IsHeldOff = true;
        _rain.IsHeldOff = false;

        PlayMinutes(2 * MinutesPerHour);
        AssertDry();

        PlayMinute(s_long);
        Assert.InRange(_rain.Strength, 0.0001f, 0.01f);
        PlayUntilPouring();
    }

    [Fact]
    public void Shower_does_not_advance_twice_in_the_same_minute()
    {
        PlayUntilFirstDrops();
        _rain.Advance(_today, _now, s_long, _random);
        float clouds = _rain.Clouds;

        _rain.Advance(_today, _now, s_long, _random);

        Assert.Equal(clouds, _rain.Clouds);
    }

    [Fact]
    public void Strength_of_a_shower_grows_to_its_maximum_and_fades_without_jumps()
    {
        PlayUntilFirstDrops();
        List<float> strengths = [_rain.Strength];
        while (_rain.Clouds > 0)
        {
            PlayMinute(s_long);
            strengths.Add(_rain.Strength);
        }

        Assert.Equal(1, strengths.Max(), tolerance: 0.01f);
        Assert.All(strengths.Zip(strengths.Skip(1)), static pair => Assert.InRange(pair.Second - pair.First, -0.01f, 0.01f));
    }

    [Fact]
    public void Shower_lasts_three_phases_and_thunders_in_the_last_two()
    {
        PlayUntilFirstDrops();
        int minutes = 1, thunderMinutes = 0;
        while (_rain.Clouds > 0)
        {
            PlayMinute(s_long);
            minutes++;
            if (_rain.HasThunder) thunderMinutes++;
        }

        Assert.InRange(minutes, 15 * MinutesPerHour - 1, 15 * MinutesPerHour + 1);
        Assert.InRange(thunderMinutes, 10 * MinutesPerHour - 1, 10 * MinutesPerHour + 1);
    }

    [Fact]
    public void Sunlight_fades_out_gradually_while_it_rains()
    {
        Climate climate = Climate(phaseHours: 1);
        while (_rain.Clouds == 0) PlayMinute(climate);
        List<float> sunlight = [1];
        while (_rain.Clouds > 0)
        {
            sunlight.Add(_rain.OpacityIn(Weather.Clear));
            PlayMinute(climate);
        }

        Assert.All(sunlight[10..^10], static opacity => Assert.Equal(0, opacity));
        Assert.All(sunlight.Zip(sunlight.Skip(1)), static pair => Assert.InRange(MathF.Abs(pair.First - pair.Second), 0, 0.2f));
    }

    [Fact]
    public void Shower_on_the_last_day_of_a_month_ends_in_the_next_one()
    {
        while (_rain.Clouds == 0) PlayMinute(Climate(phaseHours: 5, firstShower: 30));
        while (_today.month == Month.Jan) PlayMinute(s_long);
        Assert.InRange(_rain.Clouds, 0.01f, 1);

        while (_rain.Clouds > 0) PlayMinute(s_long);

        Assert.Equal(1, _today.date);
        Assert.InRange(PlayMonth().Count, 2, 3); // February has its own showers
    }

    private void BeginAt(Date day, Time time, int seed)
    {
        _rain = new RainState();
        _random = new RandomSource(seed);
        _today = day;
        _now = time;
    }

    private void PlayUntilFirstDrops()
    {
        while (_rain.Clouds == 0) PlayMinute(s_long);
    }

    private void PlayUntilPouring()
    {
        while (_rain.Strength < 0.9f) PlayMinute(s_long);
    }

    private void AssertDry()
    {
        Assert.Equal(0, _rain.Strength);
        Assert.InRange(_rain.Clouds, 0, 0.01f);
    }

    private static Climate Climate(float phaseHours, int firstShower = 3) => new()
    {
        wetMonths = [Month.Jan],
        firstShower = firstShower,
        daysBetweenShowers = 5,
        dryDaysBetweenShowers = 14,
        rainIntensityTransitionDuration = phaseHours,
        lightRainPhaseIntensity = 0.2f,
        rainGlobalLightIntensity = 0.5f,
    };

    /// <summary>Plays to the end of the month. Returns the start of each shower.</summary>
    private List<(Date Day, Time Start)> PlayMonth()
    {
        List<(Date Day, Time Start)> showers = [];
        Month month = _today.month;
        while (_today.month == month)
        {
            bool wasDry = _rain.Clouds == 0;
            (Date Day, Time Start) minute = (_today, _now);
            PlayMinute(s_brief);
            if (wasDry && _rain.Clouds > 0) showers.Add(minute);
        }
        return showers;
    }

    private void PlayMinutes(int count)
    {
        for (int i = 0; i < count; i++) PlayMinute(s_long);
    }

    private void PlayMinute(Climate climate)
    {
        _rain.Advance(_today, _now, climate, _random);
        (_now, _today) = Calendar.AddMinutes(_now, _today, 1);
    }
}
