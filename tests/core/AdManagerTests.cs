/*
 * Checks the developer shortcuts of AdManager, which shift the clock and take the player to a
 * chosen place. The clock test calls the static shortcuts directly, while the travel test first
 * needs a running game and an AdManager with a target.
 */
using ads;
using environment;
using time;

namespace core.tests;

public sealed class AdManagerTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public AdManagerTests() => _testStage.StartProgram();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Developer_shortcuts_shift_the_clock_by_two_hours_within_the_day()
    {
        Assert.Equal("12:30", TimeAfter("10:30", AdManager.ForwardTime));
        // The hour is limited, but the minutes stay: 22:10 plus two hours gives 23:10 and not
        // 00:10 of the next day.
        Assert.Equal("23:10", TimeAfter("22:10", AdManager.ForwardTime)); // at most to the last hour
        Assert.Equal("20:10", TimeAfter("22:10", AdManager.ReverseTime));
        Assert.Equal("00:20", TimeAfter("01:20", AdManager.ReverseTime)); // at most to the first hour

        static string TimeAfter(string time, Action shift)
        {
            SystemLocator.GameClock.Set(Time.Parse(time), Date.DayOne);
            shift();
            return $"{Time.Now}";
        }
    }

    [Fact]
    public void Developer_shortcut_leads_to_the_target_place()
    {
        GLOBAL.App.PlayNewGame("Ayu");
        // Travel has to wait until the start of the game is over, not just until the village is
        // there.
        _testStage.StepUntil(() => _testStage.IsInVillage && !GLOBAL.App.IsInFlow);
        SceneData lane = _testStage.Stage.Content.Get<SceneData>("Area 1");
        AdManager manager = _testStage.Add("Ads").Add(new AdManager { TargetScene = lane });

        manager.FastTravel();

        _testStage.StepUntil(() => GLOBAL.CurrentScene == lane);
    }
}
