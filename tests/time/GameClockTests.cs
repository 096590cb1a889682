using core;
using engine.tests;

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
    public void Setting_a_running_clock_raises_pause_and_resume()
    {
        _clock.Set(Time._9AM, new Date(2, Month.Jan, 1));
        _clock.Stop();
        Assert.Equal(["09:00"], _events);

        _clock.Start();
        _clock.Start();
        _events.Clear();
        _clock.Set(Time._10AM, new Date(2, Month.Jan, 1));
        Assert.Equal(["paused", "10:00", "10:00", "resumed"], _events);

        _testStage.Step(1);
        Assert.Equal("10:01", _events[^1]);
        Assert.Equal(5, _events.Count);
    }

    [Fact]
    public void Week_started_event_comes_once_after_midnight_on_Monday()
    {
        void Interrupt()
        {
            _clock.Stop(); // as a dialogue does
            _clock.Start();
        }
        _clock.Set(new Time(23, 58), new Date(7, Month.Jan, 1));
        _clock.Start();
        _events.Clear();
        GameEvents.WeekStarted += Interrupt;
        for (int minute = 0; minute < 3; minute++) _testStage.Step(1);

        Assert.Equal(["23:59", "00:00", "week", "paused", "00:00", "resumed", "00:01"], _events);
        _clock.Set(Time._6AM, new Date(9, Month.Jan, 1));
        _clock.Set(Time._6AM, new Date(15, Month.Jan, 1));
        Assert.Equal(2, _events.Count(eventName => eventName == "week"));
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
