/*
 * Drives jobs as a player would, from the talk with a villager by way of "Kerja" and "start" to
 * the work screen, where "back" leads out again. Hours pass there in real seconds, and each
 * finished one costs energy and earns the pay that PayOf reads from the content. CurrentState sums
 * up the outcome for comparison with hours times pay. The constructor begins a new game for each
 * test, with 80 energy and no coins.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using actor;
using core;
using cutscene;
using economy;
using environment;
using minigame;
using player;
using quest;
using relation;
using time;
using userInterface;

namespace journeys;

/// <summary>Jobs of the village: starting a shift, its pay, and its end.</summary>
public sealed class WorkTests : IDisposable
{
    // An hour of work takes this long.
    private const float SecondsPerHour = 1.2f;

    private readonly GameDriver _driver = new();
    private readonly List<string> _startedJobs = [];

    public WorkTests()
    {
        _driver.BeginGame();
        GameEvents.WorkStarted += _startedJobs.Add;
    }

    public void Dispose() => _driver.Dispose();

    /// <summary>
    /// Puts place, hour, energy and coins into one text, so that a single comparison covers all
    /// four. Minutes are left out: 14:45 counts as 14 o'clock.
    /// </summary>
    private static string CurrentState =>
        $"{GLOBAL.CurrentScene.Name}, {Time.Now.hour} o'clock, {GLOBAL.Player.Energy} energy, " +
        $"{GLOBAL.Player.GetCurrency(Currency.Money)} coins";

    [Fact]
    public void Shift_ends_when_player_is_too_tired_and_pays_each_hour()
    {
        _driver.SetTime("07:45").FastTravelTo("Warteg");
        WorkUntilTired();

        // Seven hours from 07:45 end at 14:45. At 10 energy an hour the 80 of a new game shrink to
        // 10, with which no further hour begins.
        Assert.Equal($"Warteg Bu Nina, 14 o'clock, 10 energy, {7 * PayOf("Cuci Piring")} coins", CurrentState);
    }

    [Fact]
    public void Double_click_on_start_button_starts_only_one_shift()
    {
        _driver.SetTime("07:45").FastTravelTo("Warteg").TapVillager("Bu Nina").Tap("Kerja").DoubleTap("start").WaitFor<Widget>("back");

        Assert.Equal(["Cuci Piring"], _startedJobs);
    }

    [Fact]
    public void Tired_player_cannot_begin_to_work_and_keeper_says_why()
    {
        OpenWorkWithoutEnergy();
        // Taken on the work screen, before leaving it, so that leaving must cost no time, energy
        // or coins.
        string stateBefore = CurrentState;

        Assert.False(_driver.CanUse("work"));
        Assert.Equal(_driver.Stage.Content.Get<WorkData>("Work").terlaluLelah, _driver.KeeperText);
        _driver.PressKeys(Key.Escape).WaitForVillage();
        Assert.Equal(stateBefore, CurrentState);
    }

    [Fact]
    public void Notification_at_work_does_not_cover_keeper()
    {
        OpenWorkWithoutEnergy();
        SystemLocator.UISystem.Notify("Dinda: Eni di atap!\nLagi!", icon: null);
        _driver.Wait(seconds: 1);

        Element keeper = _driver.Stage.Canvases.Find("keeper")!, notification = _driver.Stage.Canvases.Find("notification")!;
        // The bottom edge is measured from the top of the keeper: -40 means a gap of 40 units, and
        // anything above 0 would overlap.
        Assert.InRange(notification.BoundsIn(keeper).Bottom, -100, 0); // right above the keeper
    }

    [Fact]
    public void Message_about_tiredness_differs_on_next_day()
    {
        _driver.SetTime("07:45").FastTravelTo("Warteg");
        string before = WorkUntilTired();

        // The clock jumps without a night's sleep, so energy is set by hand. From 30, two hours of
        // work lead down to 10, where the shift ends.
        SystemLocator.GameClock.Set(new Time(7, 45), Date.Now.NextDay());
        SystemLocator.StatSystem.Energy = 30;
        Assert.NotEqual(before, WorkUntilTired());
    }

    [Fact]
    public void Tap_on_sink_leads_to_villager_who_offers_work()
    {
        _driver.SetTime("07:45").FastTravelTo("Warteg");
        TapWorkplace();

        _driver.Tap("Kerja").WaitFor<Button>("start");
    }

    [Fact]
    public void Shift_ends_in_street_at_closing_time()
    {
        SystemLocator.StatSystem.AddStat(StatType.Fitness, 300);
        _driver.SetTime("15:30").FastTravelTo("Toko Furniture");
        TapWorkplace(); // Indra isn't there yet
        // The "ok" answers the message at closing time, and "back" then leads straight to the
        // street. Two hours from 15:30 make 17:30, and 80 energy becomes 60.
        _driver.Tap("start").Tap("ok").Tap("back").WaitForArrival("Area 3");

        Assert.Equal($"Jalan Kamboja, 17 o'clock, 60 energy, {2 * PayOf("Tukang Amplas")} coins", CurrentState);
    }

    [Fact]
    public void Shift_can_be_ended_early_and_pays_finished_hours()
    {
        StartShiftInLibrary();
        // 1.3 seconds are enough for the first hour but not for the second, which would need 2.4.
        // So one hour is paid, and energy drops from 80 to 70.
        _driver.Wait(SecondsPerHour + 0.1f).PressKeys(Key.Escape, Key.Escape).WaitForVillage(); // a double press ends the shift only once

        Assert.Equal($"Perpustakaan, 10 o'clock, 70 energy, {PayOf("Penjaga Perpus")} coins", CurrentState);
        _driver.GoTo("Area 2");
    }

    [Fact]
    public void No_hour_passes_at_work_while_quit_question_is_open()
    {
        StartShiftInLibrary();
        // Half an hour has passed when the question opens. The wait of five hours after it would
        // finish at least one if the clock ran on, and that would pay coins.
        _driver.Wait(SecondsPerHour / 2).Stage.Platform.RequestQuit();
        _driver.Wait(5 * SecondsPerHour).Tap("no").PressKeys(Key.Escape).WaitForVillage();

        Assert.Equal(0, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Only_last_work_shift_stays_in_memory()
    {
        // The game may hold on to the latest shift, so a second one has to take its place before
        // the first can be collected.
        WeakReference first = WorkAndLeave();
        WorkAndLeave();

        GC.Collect();
        Assert.False(first.IsAlive);
    }

    [Fact]
    public void Work_can_be_started_at_its_spot_while_keeper_is_out()
    {
        _driver.SetTime("11:50").FastTravelTo("Gym");
        TapWorkplace();
        _driver.Wait(seconds: 0.5f);
        Assert.False(_driver.CanUse("Asisten Gym")); // the keeper is there, and talks first

        _driver.SetTime("12:10").Wait(seconds: 5);
        TapWorkplace();
        _driver.WaitFor<Widget>("Asisten Gym");
        Assert.Contains("Gym Togar", _driver.KeeperText); // names the place for training
    }

    [Theory]
    [InlineData(false, "Gym Togar (segera buka)")]
    [InlineData(true, "Gym Togar")]
    public void Refusal_for_low_stat_names_gym_and_says_if_it_opens_soon(bool isOpen, string expectedEnding)
    {
        if (isOpen) SystemLocator.EnvironmentSystem.Unlock(_driver.Place("Area 5"));
        _driver.SetTime("10:00").FastTravelTo("Toserba").TapVillager("Koh Afen").Tap("Kerja").WaitFor<Widget>("Penata Rak");
        // EndsWith is strict here: a text with "(segera buka)" does not end in "Gym Togar", so the
        // second case fails if the addition stays.
        Assert.EndsWith(expectedEnding, _driver.KeeperText);
    }

    [Fact]
    public void Fired_player_can_wash_up_again_after_offering_help()
    {
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Cermin"), Date.DayOne);
        SystemLocator.QuestSystem.MarkCompleted(_driver.Stage.Content.Get<QuestData>("Cari Kerja Lain"));
        _driver.SetFact("Obrolan Bu Nina", 1);
        SystemLocator.RelationSystem.Records[GameDriver.Villager("Bu Nina")].HasMet = true;
        _driver.SetTime("09:00").FastTravelTo("Warteg").TapVillager("Bu Nina").Tap("Ngobrol");
        _driver.ReadDialog();
        _driver.Wait(seconds: 0.5f).PressKeys(Key.D1).ReadDialog(); // first answer: offers to help

        _driver.Tap("start").WaitFor<Widget>("back");
        Assert.Equal(_driver.Stage.Content.Get<Work>("Cuci Piring").welcomeBack, _driver.KeeperText);
    }

    /// <summary>Begins to work in the library at nine, with 80 energy.</summary>
    private void StartShiftInLibrary()
    {
        SystemLocator.StatSystem.AddStat(StatType.Intelligence, 300); // the job requires it
        _driver.SetTime("09:00").FastTravelTo("Perpus").TapVillager("Sekar").Tap("Kerja").Tap("start").WaitFor<Widget>("back");
    }

    private void OpenWorkWithoutEnergy()
    {
        SystemLocator.StatSystem.Energy = 0;
        // Even at 0 energy "start" opens the work screen; it is "work" on that screen that cannot
        // be used.
        _driver.SetTime("07:45").FastTravelTo("Warteg").TapVillager("Bu Nina").Tap("Kerja").Tap("start").WaitFor<Widget>("back");
    }

    /// <summary>Washes up until the player character has no energy left. Returns what the keeper says then.</summary>
    private string WorkUntilTired()
    {
        _driver.TapVillager("Bu Nina").Tap("Kerja").Tap("start");
        // Two waits are needed: before the screen opens "work" cannot be used either, so the
        // second wait alone would end at once.
        _driver.WaitUntil(() => _driver.CanUse("back")).WaitUntil(() => !_driver.CanUse("work"));
        string keeperText = _driver.KeeperText;
        _driver.Tap("back").WaitForVillage();
        return keeperText;
    }

    /// <summary>Pay per hour.</summary>
    private int PayOf(string job) => _driver.Stage.Content.Get<Work>(job).moneyMake;

    // A separate method: its local variables would otherwise keep the shift in memory.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference WorkAndLeave()
    {
        // Starts empty and is filled in the callback, so no local variable here ever refers to the
        // shift.
        var shift = new WeakReference(null);
        Work job = _driver.Stage.Content.All<Work>()[0];
        _driver.StartFlow(() => GLOBAL.App.LoadMiniGame<WorkMiniGameUI>(GLOBAL.WorkScene, game =>
        {
            game.Set(job);
            shift.Target = game;
        }));
        _driver.Tap("back").WaitForVillage();
        return shift;
    }

    /// <summary>Walks to the object where the work is done, and taps it.</summary>
    private void TapWorkplace()
    {
        PlaceObject workplace = GLOBAL.CurrentScene.layout!.things.Single(static workplace => workplace.work is not null);
        // Layout positions are in drawing units and are divided to get world units. The tap aims
        // at the middle of the picture: a lift of 10 and a centre at Y -40 add 50 to the height.
        _driver.WalkTo(workplace.work!.front / WorldDrawable.DrawingUnits)
            .TapWorld((workplace.at + new Vector2(0, workplace.lift - workplace.picture.Bounds.Center.Y)) / WorldDrawable.DrawingUnits);
    }
}
