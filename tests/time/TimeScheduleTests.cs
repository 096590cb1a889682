using engine.tests;

namespace time.tests;

public sealed class TimeScheduleTests : IDisposable
{
    private static readonly TimeSchedule Sign = new()
    {
        entries =
        [
            new(WeekdayFlags.None, Time._3AM, Time._3AM),
            new(WeekdayFlags.Mon | WeekdayFlags.Wed, new Time(8, 0), new Time(17, 0)),
            new(WeekdayFlags.Sat, new Time(10, 0), new Time(12, 0)),
            new(WeekdayFlags.Sat, new Time(13, 0), new Time(20, 0)),
            new(WeekdayFlags.Sun, new Time(22, 0), new Time(2, 0)),
        ],
    };

    private readonly QuietStage _quiet = new();

    public void Dispose() => _quiet.Dispose();

    [Theory]
    [InlineData(Weekday.Mon, "07:59", false, 1)]
    [InlineData(Weekday.Mon, "08:00", true, 1)]
    [InlineData(Weekday.Wed, "17:00", true, 1)]
    [InlineData(Weekday.Wed, "17:01", false, 1)]
    [InlineData(Weekday.Tue, "03:30", true, null)]    // nothing is said about Tuesdays
    [InlineData(Weekday.Sat, "14:00", false, 2)]      // the first word counts
    [InlineData(Weekday.Sun, "23:00", false, 4)]      // closed all day: nothing reaches past midnight
    [InlineData(Weekday.Sun, "01:00", false, 4)]
    public void A_place_keeps_the_hours_of_the_day(Weekday today, string now, bool isOpen, int? decides)
    {
        new GameClock().Set(Time.Parse(now), new Date(1 + (int)today, Month.Jan, 1));

        Assert.Equal(isOpen, Sign.IsOpenNow(out TimeSchedule.Entry matched));
        Assert.Equal(decides is { } index ? Sign.entries[index] : default, matched);
    }
}
