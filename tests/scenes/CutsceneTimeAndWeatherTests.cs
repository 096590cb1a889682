using core;
using time;

namespace scenes;

/// <summary>Time of day and weather in cutscenes, and their return to those of the game.</summary>
public sealed class CutsceneTimeAndWeatherTests : IDisposable
{
    private const string Flashback = """
        ~ it is 07:00
        ~ wait 1
        ~ it is at least 10:00
        ~ 40 minutes pass
        ~ wait 1
        """;

    private const string DryCutscene = "~ it stays dry\n~ wait 1";

    private readonly CutsceneHarness _harness = new([Flashback, DryCutscene]);

    public void Dispose() => _harness.Dispose();

    [Theory]
    [InlineData("08:00", "10:40")]
    [InlineData("12:30", "13:10")]
    public void Time_returns_from_a_flashback_and_then_advances(string start, string end)
    {
        _harness.Driver.SetTime(start);
        Coroutine cutscene = _harness.Start(Flashback);
        _harness.Driver.WaitUntil(static () => Time.Now == new Time(7, 0)).WaitUntil(() => Time.Now == Time.Parse(end));
        _harness.Driver.WaitUntil(() => cutscene.IsDone && !GLOBAL.App.IsInFlow);
        Assert.InRange(Time.Parse(end).MinutesUntil(Time.Now), 0, 5);
    }

    [Fact]
    public void Rain_suppressed_by_a_cutscene_does_not_return_at_once()
    {
        var day = new Date(3, Month.Jan, 1);
        for (int minute = 12 * 60; SystemLocator.RainState.Strength < 0.9f; minute++) SetMinute(minute);
        Coroutine cutscene = _harness.Start(DryCutscene);
        _harness.Driver.WaitUntil(() => _harness.Driver.Stage.Canvases.Find("narration") is not null); // the rain has stopped
        _harness.Driver.Tap("story").Tap("story").WaitUntil(() => cutscene.IsDone && !GLOBAL.App.IsInFlow);

        for (int minute = 15 * 60; minute < 16 * 60 + 30; minute++)
        {
            SetMinute(minute);
            Assert.False(SystemLocator.RainState.Is(Weather.Rainy));
        }
        for (int minute = 16 * 60 + 30; minute < 18 * 60; minute++) SetMinute(minute);
        Assert.True(SystemLocator.RainState.Is(Weather.Rainy));

        void SetMinute(int minute) => SystemLocator.GameClock.Set(new Time(minute / 60 % 24, minute % 60), day);
    }
}
