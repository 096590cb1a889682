/*
 * Checks what a job demands and plays shifts in the work scene of a running game. A tutorial test
 * sets the energy, lets PlayTutorialShift set the clock and run the shift to its end, and then
 * compares clock, money and energy. These values live in the systems behind SystemLocator, not in
 * the test class. Wages are compared with the whole amount of money, which relies on a new game
 * starting without any.
 */
using core;
using economy;
using outfit;
using player;
using time;
using userInterface;

namespace minigame.tests;

/// <summary>Requirements of jobs, and the course of a shift.</summary>
public sealed class WorkTests : IDisposable
{
    private const string Dishwasher = "Cuci Piring", Waitress = "Pelayan Warteg", Barista = "Barista";
    private const string CafeUniform = "Seragam Kafe";

    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;

    public WorkTests()
    {
        _testStage.StartProgram();
        GLOBAL.App.PlayNewGame("Ayu");
        _testStage.StepUntil(() => _testStage.IsInVillage && !GLOBAL.App.IsInFlow);
        _input = new InputSimulator(_testStage);
    }

    /// <summary>
    /// Passes straight through to the stat system, so reading it after a shift gives what the shift
    /// has left.
    /// </summary>
    private static int Energy { get => SystemLocator.StatSystem.Energy; set => SystemLocator.StatSystem.Energy = value; }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    /// <summary>
    /// The refused Barista rows lack one thing each: the outfit, then a level of communication,
    /// then a level of intelligence.
    /// </summary>
    [Theory]
    [InlineData(Dishwasher, 0, 0, "", true)]
    [InlineData(Barista, 2, 1, "", false)]
    [InlineData(Barista, 1, 1, CafeUniform, false)]
    [InlineData(Barista, 2, 0, CafeUniform, false)]
    [InlineData(Barista, 2, 1, CafeUniform, true)] // owned, but not worn
    public void Job_requires_stat_levels_and_an_owned_outfit(string job, int communication, int intelligence, string outfit, bool isAllowed)
    {
        // The index is the level and the value the points added for it, so level 2 adds 300
        // points. An empty outfit name adds no outfit.
        int[] pointsByLevel = [0, 100, 300];
        SystemLocator.StatSystem.AddStat(StatType.Communication, pointsByLevel[communication]);
        SystemLocator.StatSystem.AddStat(StatType.Intelligence, pointsByLevel[intelligence]);
        if (outfit.Length > 0) SystemLocator.CostumeSystem.AddOutfit(_testStage.Stage.Content.Get<Outfit>(outfit));

        Assert.Equal(isAllowed, Job(job).MeetsRequirements());
    }

    /// <summary>The shift would last until 19:00, from four to eight hours. It ends halfway, and its last hour isn't paid.</summary>
    [Theory]
    [InlineData("10:00", "14:00", 3)] // at most eight hours: until 18:00
    [InlineData("15:00", "17:00", 1)]
    [InlineData("20:30", "22:30", 1)] // at least four hours: until 00:30
    public void First_tutorial_shift_ends_halfway_in_an_unpaid_hour(string start, string end, int paidHours)
    {
        // Enough for eight hours, so energy never cuts a shift short. From 15:00 the shift would
        // take four hours; half of it ends at 17:00, and of these two hours the last is unpaid,
        // which leaves one. From 10:00 nine hours are cut to eight, so it ends at 14:00 with three
        // paid.
        Energy = 80;
        PlayTutorialShift(start, isFirstShift: true);

        Assert.Equal(Time.Parse(end), Time.Now);
        AssertWorked(paidHours, energyBefore: 80);
    }

    /// <summary>The shift lasts until 19:00, from two to four hours, and is paid as a whole.</summary>
    [Theory]
    [InlineData("10:00", "14:00", 4)]
    [InlineData("17:00", "19:00", 2)]
    [InlineData("20:30", "22:30", 2)]
    public void Second_tutorial_shift_is_paid_to_its_end(string start, string end, int paidHours)
    {
        // From 10:00 the nine hours until 19:00 are cut to four, all paid, which leaves 40 energy.
        // At 20:30 the closing time has passed, so the minimum of two hours applies.
        Energy = 80;
        PlayTutorialShift(start, isFirstShift: false);

        Assert.Equal(Time.Parse(end), Time.Now);
        AssertWorked(paidHours, energyBefore: 80);
    }

    [Fact]
    public void Tutorial_shift_goes_on_when_the_energy_is_used_up()
    {
        Energy = 30; // enough for three hours
        PlayTutorialShift("10:00", isFirstShift: false);

        // The fourth hour finds no energy left: it is still worked and paid, and the value stops
        // at 0 instead of falling to -10.
        Assert.Equal(0, Energy);
        Assert.Equal(4 * Job(Dishwasher).moneyMake, SystemLocator.EconomySystem.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Workplace_turns_dark_during_a_late_shift_while_the_game_clock_waits()
    {
        var start = Time.Parse("17:30");
        SystemLocator.GameClock.Set(start, Date.Now);
        GLOBAL.App.LoadMiniGame<WorkMiniGameUI>(GLOBAL.WorkScene, shift => shift.Set(Job(Waitress)));
        // The scene loads over several steps; its elements are looked up once the button is ready.
        _testStage.StepUntil(() => _testStage.CanUse("work"));
        Element nightOverlay = _testStage.Stage.Canvases.Find("places/lit/window-nako")!;
        Assert.Equal(0, nightOverlay.Tint.A);

        Tap("work");
        // Waits for the overlay to become fully opaque, while the game clock must still show
        // 17:30.
        _testStage.StepUntil(() => nightOverlay.Tint.A == 1);
        Assert.Equal(start, Time.Now);
    }

    [Fact]
    public void Workplace_without_jobs_has_no_start_button_and_can_be_closed()
    {
        UISystem.Panels.Push<WorkShopPanel>(static jobs => jobs.Set(new WorkShop { name = "Pos Ronda", works = [] }));
        // Without this wait the next check would pass merely because the panel isn't open yet.
        _testStage.StepUntil(() => _testStage.CanUse("close"));
        Assert.False(_testStage.CanUse("start"));

        Tap("close");
        _testStage.StepUntil(() => _testStage.IsInVillage);
    }

    /// <summary>Plays a shift of the tutorial, which the player can't leave, until it ends by itself.</summary>
    private void PlayTutorialShift(string start, bool isFirstShift)
    {
        // Counts the calls of the callback, since a shift must report its end exactly once.
        int timesDone = 0;
        SystemLocator.GameClock.Set(Time.Parse(start), Date.Now);
        GLOBAL.App.LoadMiniGame<WorkMiniGameUI>(GLOBAL.WorkScene, shift => shift.SetTutorial(Job(Dishwasher), isFirstShift, clock =>
        {
            timesDone++;
            // In the tutorial the callback leaves the minigame itself, and hands on the clock it
            // is given.
            GLOBAL.App.QuitMiniGame(clock, onlyUnload: true);
        }));
        _testStage.StepUntil(() => _testStage.CanUse("work"));
        Assert.False(_testStage.CanUse("back"));

        Tap("work");
        // The flow must already be running after the tap, or this would return at once and the
        // count below would be 0.
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);
        Assert.Equal(1, timesDone);
    }

    /// <summary>Each paid hour earns the wage of the job, and costs energy.</summary>
    private void AssertWorked(int hours, int energyBefore)
    {
        // Three hours from 80 energy leave 50.
        const int hourEnergy = 10;
        Assert.Equal(hours * Job(Dishwasher).moneyMake, SystemLocator.EconomySystem.GetCurrency(Currency.Money));
        Assert.Equal(energyBefore - hours * hourEnergy, Energy);
    }

    /// <summary>
    /// Lets no time pass after the tap, so callers go on with StepUntil.
    /// </summary>
    private void Tap(string name) => _input.Tap(_testStage.Stage.Canvases.Find(name)!);
    private Work Job(string name) => _testStage.Stage.Content.Get<Work>(name);
}
