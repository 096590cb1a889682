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

/// <summary>Jobs of the village: starting a shift, its pay, and its end.</summary>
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
    public void Shift_ends_when_player_is_too_tired_and_pays_each_hour()
    {
        _play.At("07:45").RideTo("Warteg");
        _play.TapVillager("Bu Nina").Tap("Kerja");
        Button start = _play.See<Button>("start");
        start.Clicked!();
        start.Clicked!(); // a second click right after it
        _play.WaitUntil(() => _play.Has("back")).WaitUntil(() => !_play.Has("work"));

        _play.Tap("back").See<Widget>("phone");

        string tired = $"Warteg Bu Nina, 14 o'clock, 10 energy, {7 * PayOf("Cuci Piring")} coins";
        Assert.Equal(tired, Day);
        Assert.Equal(["Cuci Piring"], _begun);

        _play.TapVillager("Bu Nina").Tap("Kerja").Tap("start").See<Widget>("back");
        Assert.False(_play.Has("work"));
        Assert.Equal(_play.Stage.Content.Get<WorkData>("Work").terlaluLelah, KeeperSays);

        SystemLocator.UISystem.Notify("Dinda: Eni di atap!\nLagi!", icon: null);
        _play.Wait(seconds: 1);
        Element keeper = _play.Stage.Canvases.Find("keeper")!, news = _play.Stage.Canvases.Find("notification")!;
        Assert.InRange(news.SeenFrom(keeper).Bottom, -100, 0);
        _play.Strike(Key.Escape).See<Widget>("phone");
        Assert.Equal(tired, Day);
    }

    [Fact]
    public void Message_about_tiredness_differs_on_next_day()
    {
        _play.At("07:45").RideTo("Warteg");
        string before = WorkUntilTired();

        SystemLocator.GameClock.Set(new Time(7, 45), Date.Now.NextDay());
        SystemLocator.StatSystem.Energy = 30;
        Assert.NotEqual(before, WorkUntilTired());
    }

    [Fact]
    public void Tap_on_sink_leads_to_villager_who_offers_work()
    {
        _play.At("07:45").RideTo("Warteg");
        AskForWork();

        _play.Tap("Kerja").See<Button>("start");
    }

    [Fact]
    public void Shift_ends_in_street_at_closing_time()
    {
        SystemLocator.StatSystem.AddStat(StatType.Fitness, 300);
        _play.At("15:30").RideTo("Toko Furniture");
        AskForWork(); // Indra isn't there yet
        _play.Tap("start").Tap("ok").Tap("back").Arrive("Area 3");

        Assert.Equal($"Jalan Kamboja, 17 o'clock, 60 energy, {2 * PayOf("Tukang Amplas")} coins", Day);
    }

    [Fact]
    public void Shift_can_be_ended_early_and_pays_finished_hours()
    {
        SystemLocator.StatSystem.AddStat(StatType.Intelligence, 300);
        _play.At("09:00").RideTo("Perpus");
        _play.TapVillager("Sekar").Tap("Kerja").Tap("start").See<Widget>("back");
        _play.Wait(seconds: 1.3f).Strike(Key.Space).Wait(seconds: 5);
        Assert.Equal($"Perpustakaan, 9 o'clock, 70 energy, {PayOf("Penjaga Perpus")} coins", Day);

        _play.DoubleTap("work").Wait(seconds: 0.5f).Stage.Platform.AskToQuit(); // closes the window by mistake
        _play.Wait(seconds: 5).Tap("no").Wait(seconds: 0.8f).Strike(Key.Escape, Key.Escape).See<Widget>("phone");

        Assert.Equal($"Perpustakaan, 11 o'clock, 60 energy, {2 * PayOf("Penjaga Perpus")} coins", Day);
        _play.GoTo("Area 2");
    }

    [Fact]
    public void Only_last_work_shift_stays_in_memory()
    {
        WeakReference first = WorkAndLeave();
        WorkAndLeave();

        GC.Collect();
        Assert.False(first.IsAlive);
    }

    [Fact]
    public void Work_can_be_started_at_its_spot_while_keeper_is_out()
    {
        _play.At("11:50").RideTo("Gym");
        AskForWork();
        Assert.False(_play.Wait(seconds: 0.5f).Has("Asisten Gym")); // the keeper is there, and talks first

        _play.At("12:10").Wait(seconds: 5);
        AskForWork();
        _play.See<Widget>("Asisten Gym");
        Element refusal = _play.Stage.Canvases.Find("refusal")!.Children[0];
        Assert.Contains("Gym Togar", refusal.Children.OfType<Label>().Single().Text); // names the place for training
    }

    [Theory]
    [InlineData(false, "Gym Togar (segera buka)")]
    [InlineData(true, "Gym Togar")]
    public void Refusal_for_low_stat_names_gym_and_says_if_it_opens_soon(bool isOpen, string school)
    {
        if (isOpen) SystemLocator.EnvironmentSystem.Unlock(_play.Place("Area 5"));
        _play.At("10:00").RideTo("Toserba").TapVillager("Koh Afen").Tap("Kerja").See<Widget>("Penata Rak");
        Assert.EndsWith(school, _play.Stage.Canvases.Find("refusal")!.Children[0].Children.OfType<Label>().Single().Text);
    }

    [Fact]
    public void Fired_player_can_wash_up_again_after_offering_help()
    {
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Cermin"), Date.DayOne);
        SystemLocator.QuestSystem.SetComplete(_play.Stage.Content.Get<QuestData>("Cari Kerja Lain"));
        GLOBAL.AppBlackboard["Obrolan Bu Nina"]!.Encounter = 1;
        SystemLocator.RelationSystem.Records[Play.Villager("Bu Nina")].HasMet = true;
        _play.At("09:00").RideTo("Warteg").TapVillager("Bu Nina").Tap("Ngobrol");
        _play.Hear();
        _play.Wait(seconds: 0.5f).Strike(Key.D1).Hear(); // first answer: offers to help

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

    /// <summary>Pay per hour.</summary>
    private int PayOf(string job) => _play.Stage.Content.Get<Work>(job).moneyMake;

    // A separate method: its local variables would otherwise keep the shift in memory.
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

    /// <summary>Walks to the object where the work is done, and taps it.</summary>
    private void AskForWork()
    {
        PlaceObject thing = GLOBAL.CurrentScene.layout!.things.Single(static thing => thing.work is not null);
        _play.WalkTo(thing.work!.front / WorldDrawable.DrawingUnits)
            .TapWorld((thing.at + new Vector2(0, thing.lift - thing.picture.Bounds.Middle.Y)) / WorldDrawable.DrawingUnits);
    }
}
