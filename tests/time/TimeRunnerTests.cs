namespace time.tests;

public sealed class TimeRunnerTests : IDisposable
{
    private const float SecondsPerHour = 1.2f;

    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData("08:30", 12, Month.Mar, "09:30 12/Mar/1")]
    [InlineData("23:30", 29, Month.Jan, "00:30 30/Jan/1")]
    [InlineData("23:30", 30, Month.Des, "00:30 1/Jan/2")]
    public void Hour_passes_in_some_seconds(string start, int date, Month month, string expected)
    {
        List<string> events = [];
        var runner = new TimeRunner(Time.Parse(start), new Date(date, month, 1), SecondsPerHour, minutesPerStep: 60);
        runner.Ticked += (time, today) => events.Add($"{time} {today}");
        runner.Start();

        _testStage.Step(SecondsPerHour - 0.1f);
        Assert.Empty(events);

        _testStage.Step(0.2f);
        Assert.Equal([expected], events);
        Assert.Equal(expected, $"{runner.Time} {runner.Date}");
    }

    [Fact]
    public void Time_runner_does_not_change_the_game_clock()
    {
        (Time, Date) gameTime = (Time.Now, Date.Now);
        var runner = new TimeRunner(Time._9AM, new Date(12, Month.Mar, 1), SecondsPerHour, minutesPerStep: 60);
        runner.Start();

        _testStage.Step(SecondsPerHour + 0.1f);

        Assert.Equal(Time._10AM, runner.Time);
        Assert.Equal(gameTime, (Time.Now, Date.Now));
    }

    [Fact]
    public void Time_runner_that_is_started_twice_does_not_run_faster()
    {
        var runner = new TimeRunner(Time._9AM, Date.DayOne, SecondsPerHour, minutesPerStep: 60);
        runner.Start();
        runner.Start();

        _testStage.Step(SecondsPerHour - 0.1f);
        Assert.Equal(Time._9AM, runner.Time);

        _testStage.Step(0.2f);
        Assert.Equal(Time._10AM, runner.Time);
    }

    [Fact]
    public void Paused_time_runner_continues_where_it_stopped()
    {
        var runner = new TimeRunner(Time._9AM, Date.DayOne, SecondsPerHour, minutesPerStep: 60);
        runner.Start();
        _testStage.Step(SecondsPerHour - 0.1f);
        runner.Stop();
        _testStage.Step(1);
        Assert.Equal(Time._9AM, runner.Time);

        runner.Start();
        _testStage.Step(0.2f);
        Assert.Equal(Time._10AM, runner.Time);
    }
}
