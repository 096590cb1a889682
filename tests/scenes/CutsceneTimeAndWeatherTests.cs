using core;
using time;

namespace scenes;

/// <summary>Time of day and weather in cutscenes, and their return to those of the game.</summary>
public sealed class SkyTests : IDisposable
{
    private const string Memory = """
        ~ it is 07:00
        ~ wait 1
        ~ it is at least 10:00
        ~ 40 minutes pass
        ~ wait 1
        """;

    private const string Feast = "~ it stays dry\n~ wait 1";

    private readonly Rehearsal _stage = new([Memory, Feast]);

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("08:00", "10:40")]
    [InlineData("12:30", "13:10")]
    public void Time_returns_from_a_flashback_and_then_advances(string begun, string end)
    {
        _stage.Play.At(begun);
        Coroutine scene = _stage.Open(Memory);
        _stage.Play.WaitUntil(static () => Time.Now == new Time(7, 0)).WaitUntil(() => Time.Now == Time.Parse(end));
        _stage.Play.WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);
        Assert.InRange(Time.Parse(end).MinutesUntil(Time.Now), 0, 5);
    }

    [Fact]
    public void Rain_suppressed_by_a_cutscene_does_not_return_at_once()
    {
        var feastDay = new Date(3, Month.Jan, 1);
        for (int minute = 12 * 60; SystemLocator.RainState.Strength < 0.9f; minute++) Show(minute);
        Coroutine feast = _stage.Open(Feast);
        _stage.Play.WaitUntil(() => _stage.Play.Stage.Canvases.Find("told") is not null); // the rain has stopped
        _stage.Play.Tap("story").Tap("story").WaitUntil(() => feast.IsDone && !GLOBAL.App.IsInFlow);

        for (int minute = 15 * 60; minute < 16 * 60 + 30; minute++)
        {
            Show(minute);
            Assert.False(SystemLocator.RainState.Is(Weather.Rainy));
        }
        for (int minute = 16 * 60 + 30; minute < 18 * 60; minute++) Show(minute);
        Assert.True(SystemLocator.RainState.Is(Weather.Rainy));

        void Show(int minute) => SystemLocator.GameClock.Set(new Time(minute / 60 % 24, minute % 60), feastDay);
    }
}
