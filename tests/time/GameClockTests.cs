using core;
using engine.tests;

namespace time.tests;

public sealed class GameClockTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly GameClock _clock = new();
    private readonly List<string> _told = [];

    public GameClockTests()
    {
        GameEvents.TimeChanged += () => _told.Add($"{Time.Now}");
        GameEvents.WeekStarted += () => _told.Add("week");
        GameEvents.TimePaused += () => _told.Add("paused");
        GameEvents.TimeResumed += () => _told.Add("resumed");
    }

    public void Dispose()
    {
        GameEvents.Clear();
        _quiet.Dispose();
    }

    [Theory]
    [InlineData(29, Month.Jan, "30/Jan/1")]
    [InlineData(30, Month.Jan, "1/Feb/1")]
    [InlineData(30, Month.Des, "1/Jan/2")]
    public void Midnight_turns_the_day_and_the_last_of_a_month_or_year_that_too(int date, Month month, string next)
    {
        _clock.Set(new Time(23, 59), new Date(date, month, 1));
        _clock.Start();
        _quiet.Step(1);

        Assert.Equal(("00:00", next), ($"{Time.Now}", $"{Date.Now}"));
        Assert.True(Date.Now.IsToday());
    }

    [Theory]
    [InlineData(0.25f, 7, "10:01")]
    [InlineData(0.25f, 8, "10:02")]
    [InlineData(0.4f, 6, "10:02")]   // what is over a second is dropped
    [InlineData(2.5f, 1, "10:01")]   // a hitch must not cost her the evening
    public void A_second_of_play_is_a_minute_and_no_frame_is_more(float seconds, int frames, string time)
    {
        _clock.Set(Time._10AM, Date.DayOne);
        _clock.Start();
        for (int i = 0; i < frames; i++) _quiet.Step(seconds);

        Assert.Equal(time, $"{Time.Now}");
    }

    [Fact]
    public void A_running_clock_that_is_set_pauses_and_goes_on()
    {
        _clock.Set(Time._9AM, new Date(2, Month.Jan, 1));
        _clock.Stop();
        Assert.Equal(["09:00"], _told);

        _clock.Start();
        _clock.Start();
        _told.Clear();
        _clock.Set(Time._10AM, new Date(2, Month.Jan, 1));
        Assert.Equal(["paused", "10:00", "10:00", "resumed"], _told);

        _quiet.Step(1);
        Assert.Equal("10:01", _told[^1]);
        Assert.Equal(5, _told.Count);
    }

    [Fact]
    public void A_week_begins_once_with_the_first_minute_of_its_Monday()
    {
        void Interrupt()
        {
            _clock.Stop(); // as a talk does
            _clock.Start();
        }
        _clock.Set(new Time(23, 58), new Date(7, Month.Jan, 1));
        _clock.Start();
        _told.Clear();
        GameEvents.WeekStarted += Interrupt;
        for (int minute = 0; minute < 3; minute++) _quiet.Step(1);

        Assert.Equal(["23:59", "00:00", "week", "paused", "00:00", "resumed", "00:01"], _told);
        _clock.Set(Time._6AM, new Date(9, Month.Jan, 1));
        _clock.Set(Time._6AM, new Date(15, Month.Jan, 1));
        Assert.Equal(2, _told.Count(told => told == "week"));
    }

    [Fact]
    public void Minutes_that_are_skipped_are_told_when_the_clock_goes_on()
    {
        _clock.Set(new Time(10, 15), new Date(2, Month.Jan, 1));
        _told.Clear();
        _clock.AddMinutes(60);
        Assert.Empty(_told);
        Assert.True(new Time(10, 15).IsNow());

        _clock.Start();
        Assert.Equal(["11:15", "resumed"], _told);
    }

    [Theory]
    [InlineData(24, 0, 5, Month.Mar, "09:00 5/Mar/2")]
    [InlineData(6, -1, 31, Month.Mar, "09:00 1/Jan/1")]
    [InlineData(6, 30, 5, (Month)12, "06:30 1/Jan/1")]
    public void What_a_damaged_save_says_does_not_break_the_calendar(int hour, int minutes, int date, Month month, string shown)
    {
        _clock.Set(new Time(hour, minutes), new Date(date, month, 2));

        Assert.Equal(shown, $"{Time.Now} {Date.Now}");
    }
}
