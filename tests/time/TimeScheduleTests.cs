namespace time.tests;

public sealed class TimeScheduleTests : IDisposable
{
    private static readonly TimeSchedule s_openingHours = new()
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

    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.Dispose();

    [Theory]
    [InlineData(Weekday.Mon, "07:59", false, 1)]
    [InlineData(Weekday.Mon, "08:00", true, 1)]
    [InlineData(Weekday.Wed, "17:00", true, 1)]
    [InlineData(Weekday.Wed, "17:01", false, 1)]
    [InlineData(Weekday.Tue, "03:30", true, null)]    // no entry for Tuesday
    [InlineData(Weekday.Sat, "14:00", false, 2)]      // only the first entry counts
    [InlineData(Weekday.Sun, "23:00", false, 4)]      // hours past midnight mean closed
    [InlineData(Weekday.Sun, "01:00", false, 4)]
    public void Place_is_open_within_the_hours_of_its_weekday(Weekday today, string now, bool isOpen, int? expectedIndex)
    {
        new GameClock().Set(Time.Parse(now), new Date(1 + (int)today, Month.Jan, 1));

        Assert.Equal(isOpen, s_openingHours.IsOpenNow(out TimeSchedule.Entry matched));
        Assert.Equal(expectedIndex is { } index ? s_openingHours.entries[index] : default, matched);
    }
}
