/*
 * Checks that a cutscene may change the clock and the rain for itself, and that the game then
 * finds its own time and weather again. Both tests run a short script with CutsceneHarness and
 * read the shared clock or rain state while it plays and after it.
 */
using core;
using time;

namespace scenes;

/// <summary>Time of day and weather in cutscenes, and their return to those of the game.</summary>
public sealed class CutsceneTimeAndWeatherTests
{
    /// <summary>
    /// From 08:00 the clock is raised to 10:00, and 40 minutes make 10:40. From 12:30 it stays, and
    /// 40 minutes make 13:10.
    /// </summary>
    [Theory]
    [InlineData("08:00", "10:40")] // the cutscene goes on at 10:00
    [InlineData("12:30", "13:10")] // it is later already
    public void Time_returns_from_a_flashback_and_then_advances(string start, string end)
    {
        using var harness = new CutsceneHarness("""
            ~ it is 07:00
            ~ wait 1
            ~ it is at least 10:00
            ~ 40 minutes pass
            ~ wait 1
            """);
        harness.Driver.SetTime(start);
        Coroutine cutscene = harness.Start();

        // The flashback must be seen first; only then is the end time awaited.
        harness.Driver.WaitUntil(static () => Time.Now == Time.Parse("07:00")).WaitUntil(() => Time.Now == Time.Parse(end));
        harness.WaitForEnd(cutscene);

        // The clock runs on after the cutscene, so a few minutes more are accepted.
        Assert.InRange(Time.Parse(end).MinutesUntil(Time.Now), 0, 5);
    }

    [Fact]
    public void Rain_suppressed_by_a_cutscene_returns_only_after_some_time()
    {
        const int Noon = 12 * 60, Afternoon = 15 * 60, FirstRain = 16 * 60 + 30, Evening = 18 * 60; // in minutes
        var rainyDay = new Date(3, Month.Jan, 1);
        using var harness = new CutsceneHarness("~ it stays dry\n~ wait 1");
        // Goes forward minute by minute until it rains heavily, so the cutscene has rain to stop.
        for (int minute = Noon; SystemLocator.RainState.Strength < 0.9f; minute++) SetMinute(minute);

        Coroutine cutscene = harness.Start();
        harness.Driver.WaitUntil(() => harness.Narration is not null); // the narrator says that the rain has stopped
        harness.CloseNarration();
        harness.WaitForEnd(cutscene);

        // From 15:00 until 16:29 each single minute must stay dry.
        for (int minute = Afternoon; minute < FirstRain; minute++)
        {
            SetMinute(minute);
            Assert.False(SystemLocator.RainState.Is(Weather.Rainy));
        }
        // Rain may return at any minute from here on; only the state at the last one, 17:59, is
        // checked.
        for (int minute = FirstRain; minute < Evening; minute++) SetMinute(minute);
        Assert.True(SystemLocator.RainState.Is(Weather.Rainy));

        // Minute 990, for example, becomes 16:30. The date stays the same throughout.
        void SetMinute(int minute) => SystemLocator.GameClock.Set(new Time(minute / 60, minute % 60), rainyDay);
    }
}
