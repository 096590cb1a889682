using engine.tests;

namespace time.tests;

public sealed class TimeRunnerTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData("08:30", 12, Month.Mar, 1, "09:30 12/Mar/1", "10:30 12/Mar/1")]
    [InlineData("22:30", 29, Month.Jan, 3, "23:30 29/Jan/3", "00:30 30/Jan/3")]
    [InlineData("23:30", 30, Month.Des, 1, "00:30 1/Jan/2", "01:30 1/Jan/2")]
    public void Work_hours_pass_in_seconds_without_changing_the_game_clock(
        string start, int date, Month month, int year, params string[] hours)
    {
        (Time, Date) gameTime = (Time.Now, Date.Now);
        List<string> events = [];
        var runner = new TimeRunner(Time.Parse(start), new Date(date, month, year), secondsPerStep: 1.2f, minutesPerStep: 60);
        runner.Ticked += (time, date) => events.Add($"{time} {date}");
        runner.Start();
        runner.Start();
        for (int i = 0; i < 5; i++) _testStage.Step(0.5f); // an hour passes with every third step

        Assert.Equal(hours[..1], events);
        _testStage.Step(0.5f);
        Assert.Equal(hours, events);
        Assert.Equal(hours[^1], $"{runner.Time} {runner.Date}");
        Assert.Equal(gameTime, (Time.Now, Date.Now));
    }

    [Fact]
    public void Paused_time_runner_continues_where_it_stopped()
    {
        var runner = new TimeRunner(Time._9AM, Date.DayOne, secondsPerStep: 1.2f, minutesPerStep: 60);
        runner.Start();
        _testStage.Step(1);
        runner.Stop();
        runner.Stop();
        _testStage.Step(1);
        Assert.Equal(Time._9AM, runner.Time);

        runner.Start();
        _testStage.Step(0.25f);
        Assert.Equal(Time._10AM, runner.Time);
    }
}
