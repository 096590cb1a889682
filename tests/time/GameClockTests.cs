using core;

namespace time.tests;

public sealed class GameClockTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly GameClock _clock = new();
    private readonly List<string> _events = [];

    public GameClockTests()
    {
        GameEvents.TimeChanged += () => _events.Add($"{Time.Now}");
        GameEvents.WeekStarted += () => _events.Add("week");
        GameEvents.TimePaused += () => _events.Add("paused");
        GameEvents.TimeResumed += () => _events.Add("resumed");
    }

    public void Dispose()
    {
        GameEvents.Clear();
        _testStage.Dispose();
    }

    [Theory]
    [InlineData(29, Month.Jan, "30/Jan/1")]
    [InlineData(30, Month.Jan, "1/Feb/1")]
    [InlineData(30, Month.Des, "1/Jan/2")]
    public void Day_month_and_year_advance_at_midnight(int date, Month month, string next)
    {
        _clock.Set(new Time(23, 59), new Date(date, month, 1));
        _clock.Start();
        _testStage.Step(1);

        Assert.Equal(("00:00", next), ($"{Time.Now}", $"{Date.Now}"));
        Assert.True(Date.Now.IsToday());
    }

    [Theory]
    [InlineData(0.25f, 7, "10:01")]
    [InlineData(0.25f, 8, "10:02")]
    [InlineData(0.4f, 6, "10:02")]   // the remainder above a second is dropped
    [InlineData(2.5f, 1, "10:01")]   // a long frame is one minute at most
    public void One_second_is_a_game_minute_and_one_frame_never_more(float seconds, int frames, string time)
    {
        _clock.Set(Time._10AM, Date.DayOne);
        _clock.Start();
        for (int i = 0; i < frames; i++) _testStage.Step(seconds);

        Assert.Equal(time, $"{Time.Now}");
    }

    [Fact]
    public void Setting_a_stopped_clock_only_raises_the_new_time()
    {
        _clock.Set(Time._9AM, new Date(2, Month.Jan, 1));

        Assert.Equal(["09:00"], _events);
        Assert.False(_clock.IsRunning);
    }

    [Fact]
    public void Setting_a_running_clock_raises_pause_and_resume()
    {
        _clock.Start();
        _events.Clear();

        _clock.Set(Time._10AM, new Date(2, Month.Jan, 1));

        Assert.Equal(["paused", "10:00", "10:00", "resumed"], _events);
    }

    [Fact]
    public void Clock_that_is_started_twice_does_not_run_faster()
    {
        _clock.Set(Time._10AM, new Date(2, Month.Jan, 1));
        _clock.Start();
        _clock.Start();
        _events.Clear();

        _testStage.Step(1);

        Assert.Equal(["10:01"], _events);
    }

    [Fact]
    public void Week_started_event_comes_at_midnight_on_Monday()
    {
        _clock.Set(new Time(23, 58), new Date(7, Month.Jan, 1)); // a Sunday
        _clock.Start();
        _events.Clear();

        for (int minute = 0; minute < 3; minute++) _testStage.Step(1);

        Assert.Equal(["23:59", "00:00", "week", "00:01"], _events);
    }

    [Fact]
    public void Week_started_event_is_not_repeated_if_a_listener_restarts_the_clock()
    {
        GameEvents.WeekStarted += () =>
        {
            _clock.Stop(); // as a dialogue does
            _clock.Start();
        };
        _clock.Set(new Time(23, 59), new Date(7, Month.Jan, 1));
        _clock.Start();

        _testStage.Step(1);

        Assert.Single(_events, "week");
    }

    [Fact]
    public void Week_started_event_comes_again_on_the_next_Monday()
    {
        foreach (int date in (int[])[8, 9, 15]) _clock.Set(Time._6AM, new Date(date, Month.Jan, 1)); // the 8th and 15th are Mondays

        Assert.Equal(2, _events.Count(static eventName => eventName == "week"));
    }

    [Fact]
    public void Skipped_minutes_are_announced_when_the_clock_starts()
    {
        _clock.Set(new Time(10, 15), new Date(2, Month.Jan, 1));
        _events.Clear();
        _clock.AddMinutes(60);
        Assert.Empty(_events);
        Assert.True(new Time(10, 15).IsNow());

        _clock.Start();
        Assert.Equal(["11:15", "resumed"], _events);
    }

    [Theory]
    [InlineData(24, 0, 5, Month.Mar, "09:00 5/Mar/2")]
    [InlineData(6, -1, 31, Month.Mar, "09:00 1/Jan/1")]
    [InlineData(6, 30, 5, (Month)12, "06:30 1/Jan/1")]
    public void Invalid_time_or_date_from_a_save_is_corrected(int hour, int minutes, int date, Month month, string expected)
    {
        _clock.Set(new Time(hour, minutes), new Date(date, month, 2));

        Assert.Equal(expected, $"{Time.Now} {Date.Now}");
    }
}
