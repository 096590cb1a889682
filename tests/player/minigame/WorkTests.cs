using core;
using economy;
using flows;
using outfit;
using player;
using time;
using userInterface;

namespace minigame.tests;

/// <summary>Requirements of jobs, and the course of a shift.</summary>
public sealed class WorkTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public WorkTests()
    {
        Booting.Start(_testStage.Stage);
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        GLOBAL.App.PlayNewGame("Ayu");
        _testStage.StepUntil(() => _testStage.CanUse("phone") && !GLOBAL.App.IsInFlow);
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData("Cuci Piring", 0, 0, "", true)]
    [InlineData("Barista", 2, 1, "", false)]
    [InlineData("Barista", 1, 1, "Seragam Kafe", false)]
    [InlineData("Barista", 2, 0, "Seragam Kafe", false)]
    [InlineData("Barista", 2, 1, "Seragam Kafe", true)] // owned, but not worn
    public void Job_requires_stat_levels_and_an_owned_outfit(string job, int communication, int intelligence, string outfit, bool isAllowed)
    {
        int[] points = [0, 100, 300];
        SystemLocator.StatSystem.AddStat(StatType.Communication, points[communication]);
        SystemLocator.StatSystem.AddStat(StatType.Intelligence, points[intelligence]);
        if (outfit.Length > 0) SystemLocator.CostumeSystem.AddOutfit(_testStage.Stage.Content.Get<Outfit>(outfit));

        Assert.Equal(isAllowed, Job(job).MeetsRequirements());
    }

    [Theory]
    [InlineData("10:00", true, 80, "14:00, 50 energy, paid for 3 hours")] // the fourth hour is for a dialogue
    [InlineData("10:00", false, 30, "14:00, 0 energy, paid for 4 hours")]
    [InlineData("15:00", true, 80, "17:00, 70 energy, paid for 1 hours")]
    [InlineData("17:00", false, 70, "19:00, 50 energy, paid for 2 hours")] // the shops are still open
    [InlineData("20:30", true, 80, "22:30, 70 energy, paid for 1 hours")]
    public void Length_and_pay_of_a_tutorial_shift_depend_on_hour_and_energy(string from, bool isLong, int energy, string expected)
    {
        SystemLocator.StatSystem.Energy = energy;
        SystemLocator.GameClock.Set(Time.Parse(from), Date.Now);
        int timesDone = 0;
        GLOBAL.App.LoadMiniGame<WorkMiniGameUI>(GLOBAL.WorkScene, shift => shift.SetTutorial(Job("Cuci Piring"), isLong, clock =>
        {
            timesDone++;
            GLOBAL.App.QuitMiniGame(clock, onlyUnload: true);
        }));
        _testStage.StepUntil(() => _testStage.CanUse("work"));
        Assert.False(_testStage.CanUse("back"));
        ((Button)_testStage.Stage.Canvases.Find("work")!).Clicked!();
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);

        Assert.Equal(1, timesDone);
        float hours = (float)SystemLocator.EconomySystem.GetCurrency(Currency.Money) / Job("Cuci Piring").moneyMake;
        Assert.Equal(expected, $"{Time.Now}, {SystemLocator.StatSystem.Energy} energy, paid for {hours} hours");
    }

    [Fact]
    public void Workplace_turns_dark_during_a_late_shift_while_the_game_clock_waits()
    {
        SystemLocator.GameClock.Set(Time.Parse("17:30"), Date.Now);
        GLOBAL.App.LoadMiniGame<WorkMiniGameUI>(GLOBAL.WorkScene, shift => shift.Set(Job("Pelayan Warteg")));
        _testStage.StepUntil(() => _testStage.CanUse("work"));
        Element nightOverlay =
            _testStage.Stage.Canvases.Find("work")!.Parent!.Children.OfType<Workplace>().Single().Children[0].Children[0];
        Assert.Equal(0, nightOverlay.Tint.A);

        ((Button)_testStage.Stage.Canvases.Find("work")!).Clicked!();
        _testStage.StepUntil(() => nightOverlay.Tint.A == 1);
        Assert.Equal(Time.Parse("17:30"), Time.Now); // the game clock waits
    }

    [Fact]
    public void Workplace_without_jobs_has_no_start_button_and_can_be_closed()
    {
        UISystem.Panels.Push<WorkShopPanel>(static jobs => jobs.Set(new WorkShop { name = "Pos Ronda", works = [] }));
        _testStage.StepUntil(() => _testStage.CanUse("close"));
        Assert.False(_testStage.CanUse("start"));

        ((Button)_testStage.Stage.Canvases.Find("close")!).Clicked!();
        _testStage.StepUntil(() => _testStage.CanUse("phone"));
    }

    private Work Job(string name) => _testStage.Stage.Content.Get<Work>(name);
}
