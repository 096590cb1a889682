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
using rules;
using time;
using userInterface;

namespace journeys;

/// <summary>She earns her coins, in three places.</summary>
public sealed class WorkTests : IDisposable
{
    private readonly Play _play = new(seed: 3);
    private readonly List<string> _begun = [];

    public WorkTests()
    {
        _play.BeginGame();
        GameEvents.WorkStarted += _begun.Add;
    }

    public void Dispose() => _play.Dispose();

    private static string Day =>
        $"{GLOBAL.CurrentScene.Name}, {Time.Now.hour} o'clock, {GLOBAL.Player.Energy} energy, {GLOBAL.Player.GetCurrency(Currency.Money)} coins";

    [Fact]
    public void She_washes_up_until_she_can_no_more()
    {
        _play.At("07:45").RideTo("Warteg");
        _play.TapVillager("Bu Nina").Tap("Kerja");
        Button start = _play.See<Button>("start");
        start.Clicked!();
        start.Clicked!(); // in a hurry
        _play.WaitUntil(() => _play.Has("back")).WaitUntil(() => !_play.Has("work"));

        _play.Tap("back").See<Widget>("phone");

        string tired = $"Warteg Bu Nina, 14 o'clock, 10 energy, {7 * PayOf("Cuci Piring")} coins";
        Assert.Equal(tired, Day);
        Assert.Equal(["Cuci Piring"], _begun);

        _play.TapVillager("Bu Nina").Tap("Kerja").Tap("start").See<Widget>("back");
        Assert.False(_play.Has("work"));
        Assert.Equal(_play.Stage.Content.Get<WorkData>("Work").terlaluLelah, KeeperSays);

        SystemLocator.UISystem.Mention("Dinda: Eni di atap!\nLagi!", icon: null);
        _play.Wait(seconds: 1);
        Element keeper = _play.Stage.Canvases.Find("keeper")!, news = _play.Stage.Canvases.Find("notification")!;
        Assert.InRange(news.SeenFrom(keeper).Bottom, -100, 0);
        _play.Strike(Key.Escape).See<Widget>("phone");
        Assert.Equal(tired, Day);
    }

    [Fact]
    public void When_she_can_no_more_she_is_told_so_in_other_words_than_the_day_before()
    {
        _play.At("07:45").RideTo("Warteg");
        string before = WorkUntilTired();

        SystemLocator.GameClock.Set(new Time(7, 45), Date.Now.NextDay());
        SystemLocator.StatSystem.Energy = 30;
        Assert.NotEqual(before, WorkUntilTired());
    }

    [Fact]
    public void A_tap_on_the_sink_leads_her_to_whoever_has_work_there()
    {
        _play.At("07:45").RideTo("Warteg");
        AskForWork();

        _play.Tap("Kerja").See<Button>("start");
    }

    [Fact]
    public void At_closing_time_she_is_out_in_the_street()
    {
        SystemLocator.StatSystem.AddStat(StatType.Fitness, 300);
        _play.At("15:30").RideTo("Toko Furniture");
        AskForWork(); // Indra has yet to come
        _play.Tap("start").Tap("ok").Tap("back").Arrive("Area 3");

        Assert.Equal($"Jalan Kamboja, 17 o'clock, 60 energy, {2 * PayOf("Tukang Amplas")} coins", Day);
    }

    [Fact]
    public void She_goes_home_when_she_likes()
    {
        SystemLocator.StatSystem.AddStat(StatType.Intelligence, 300);
        _play.At("09:00").RideTo("Perpus");
        _play.TapVillager("Sekar").Tap("Kerja").Tap("start").See<Widget>("back");
        _play.Wait(seconds: 1.3f).Strike(Key.Space).Wait(seconds: 5);
        Assert.Equal($"Perpustakaan, 9 o'clock, 70 energy, {PayOf("Penjaga Perpus")} coins", Day);

        _play.DoubleTap("work").Wait(seconds: 0.5f).Stage.Machine.AskToQuit(); // she has only touched the wrong corner of the window
        _play.Wait(seconds: 5).Tap("no").Wait(seconds: 0.8f).Strike(Key.Escape, Key.Escape).See<Widget>("phone");

        Assert.Equal($"Perpustakaan, 11 o'clock, 60 energy, {2 * PayOf("Penjaga Perpus")} coins", Day);
        _play.GoTo("Area 2");
    }

    [Fact]
    public void Of_her_shifts_only_the_last_one_is_still_in_memory()
    {
        WeakReference first = WorkAndLeave();
        WorkAndLeave();

        GC.Collect();
        Assert.False(first.IsAlive);
    }

    [Fact]
    public void Where_the_keeper_is_out_she_helps_herself_to_the_work_that_there_is()
    {
        _play.At("11:50").RideTo("Gym");
        AskForWork();
        Assert.False(_play.Wait(seconds: 0.5f).Has("Asisten Gym")); // Bang Togar speaks for himself

        _play.At("12:10").Wait(seconds: 5);
        AskForWork();
        _play.See<Widget>("Asisten Gym");
        Element refusal = _play.Stage.Canvases.Find("refusal")!.Children[0];
        Assert.Contains("Gym Togar", refusal.Children.OfType<Label>().Single().Text); // where she learns what she lacks
    }

    [Theory]
    [InlineData(false, "Gym Togar (segera buka)")]
    [InlineData(true, "Gym Togar")]
    public void Who_is_too_weak_reads_where_she_trains_and_that_it_opens_soon(bool isOpen, string school)
    {
        if (isOpen) SystemLocator.EnvironmentSystem.Unlock(_play.Place("Area 5"));
        _play.At("10:00").RideTo("Toserba").TapVillager("Koh Afen").Tap("Kerja").See<Widget>("Penata Rak");
        Assert.EndsWith(school, _play.Stage.Canvases.Find("refusal")!.Children[0].Children.OfType<Label>().Single().Text);
    }

    [Fact]
    public void Whom_Bu_Nina_has_fired_may_wash_up_when_she_misses_the_soap()
    {
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Cermin"), Date.DayOne);
        SystemLocator.QuestSystem.SetComplete(_play.Stage.Content.Get<QuestData>("Cari Kerja Lain"));
        GLOBAL.AppBlackboard["Obrolan Bu Nina"]!.Encounter = 1;
        SystemLocator.RelationSystem.Records[Play.Villager("Bu Nina")].HasMet = true;
        _play.At("09:00").RideTo("Warteg").TapVillager("Bu Nina").Tap("Ngobrol");
        _play.Hear();
        _play.Wait(seconds: 0.5f).Strike(Key.D1).Hear(); // she offers to help

        _play.Tap("start").See<Widget>("back");
        Assert.Equal(_play.Stage.Content.Get<Work>("Cuci Piring").welcomeBack, KeeperSays);
    }

    private string WorkUntilTired()
    {
        _play.TapVillager("Bu Nina").Tap("Kerja").Tap("start").WaitUntil(() => _play.Has("back")).WaitUntil(() => !_play.Has("work"));
        string told = KeeperSays;
        _play.Tap("back").See<Widget>("phone");
        return told;
    }

    private string KeeperSays => _play.Stage.Canvases.Find("keeper")!.Children[0].Children.OfType<Label>().Single().Text;

    /// <summary>For an hour.</summary>
    private int PayOf(string job) => _play.Stage.Content.Get<Work>(job).moneyMake;

    // In a method of its own: as long as that runs, it may hold what it has seen.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference WorkAndLeave()
    {
        var shift = new WeakReference(null);
        Work job = _play.Stage.Content.All<Work>()[0];
        _play.WaitUntil(() => GLOBAL.App.LoadMiniGame<WorkMiniGameUI>(GLOBAL.WorkScene, game =>
        {
            game.Set(job);
            shift.Target = game;
        }));
        _play.Tap("back").See<Widget>("phone");
        return shift;
    }

    /// <summary>Goes to where the work is done, and taps it.</summary>
    private void AskForWork()
    {
        PlaceThing thing = GLOBAL.CurrentScene.layout!.things.Single(static thing => thing.work is not null);
        _play.WalkTo(thing.work!.front / Thing.DrawingUnits)
            .TapWorld((thing.at + new Vector2(0, thing.lift - thing.picture.Bounds.Middle.Y)) / Thing.DrawingUnits);
    }
}
