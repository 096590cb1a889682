using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using core;
using cutscene;
using economy;
using environment;
using flows;
using item;
using localization;
using outfit;
using player;
using save;
using time;

namespace journeys;

/// <summary>Saving and loading, and the questions before a saved game is replaced.</summary>
public sealed class SavedGameTests : IDisposable
{
    private const int Apples = 55, Soap = 30;

    private readonly Play _play = new(seed: 3);

    public SavedGameTests() => _play.BeginGame();

    public void Dispose() => _play.Dispose();

    private static string Moment =>
        $"{GLOBAL.Player.Name} in {GLOBAL.CurrentScene} at {GLOBAL.Player.Position:0.0}, {Date.Now} {Time.Now}, {GLOBAL.Player.Energy} energy, " +
        $"{GLOBAL.Player.GetCurrency(Currency.Money)} coins, {GLOBAL.Player.GetStatLevel(StatType.Fitness)}, " +
        $"in {string.Join(", ", SystemLocator.CostumeSystem.Loadout.Equipped)}, " +
        $"with {string.Join(", ", from slot in SystemLocator.InventorySystem.BagSlots where slot.Count > 0 select $"{slot.Count} x {slot.DataId}")}";

    [Fact]
    public void Three_saves_restore_their_own_state_after_restart()
    {
        string morning = Save("Local_0");

        _play.GoTo("Area 1").At("12:40");
        Get(Apples, 3);
        GLOBAL.Player.SetCurrency(Currency.Money, 120);
        GLOBAL.Player.Energy = 33;
        string noon = Save("Local_1");

        _play.GoTo("Area 2").GoTo("Toserba").At("16:59");
        Get(Soap, 7);
        SystemLocator.StatSystem.AddStat(StatType.Fitness, 60);
        CostumeData shirt = _play.Stage.Content.Get<CostumeData>("Kaos Garis");
        SystemLocator.CostumeSystem.AddCostume(shirt);
        GLOBAL.Player.EquipCostume(CostumeType.Dress, shirt);
        string evening = Save("Local_2");

        _play.Restart();
        Assert.Equal(noon, Load("Local_1"));
        Assert.Equal(evening, LeaveAndLoad("Local_2"));
        Assert.Equal(morning, LeaveAndLoad("Local_0"));
        Assert.Equal(3, new HashSet<string> { morning, noon, evening }.Count);

        _play.GoTo("Area 1").GoTo("Rumah Ibu").Sleep().At("07:15"); // saving works after a load, too
        string nextMorning = Save("Local_0");
        Assert.Equal(nextMorning, LeaveAndLoad("Local_0"));
    }

    [Fact]
    public void Save_and_sleep_continues_next_morning_also_after_load()
    {
        _play.At("23:30").TapBed().Tap("Simpan & Tidur").Tap("Local_0").Type("Malam").Tap("ok").See<Widget>("phone");
        Assert.Equal("3/Jan/1 06:0", $"{Date.Now} {Time.Now}"[..12]);

        _play.Restart().Tap("loadGame").Tap("Local_1"); // an empty slot does nothing
        _play.Tap("Local_0").See<Widget>("phone");
        Assert.Equal("3/Jan/1 06:0", $"{Date.Now} {Time.Now}"[..12]);
    }

    [Fact]
    public void Enter_loads_last_game_wherever_the_pointer_is()
    {
        _play.Save("Local_0").Restart().See<Widget>("loadGame");
        _play.Stage.Input.MovePointer(_play.Stage.Frame.Size / 2);
        for (int step = 0; step < 2; step++) _play.Wait(seconds: 1).Strike(Key.Enter);
        _play.See<Widget>("phone");
    }

    [Fact]
    public void Enter_saves_and_sleeps_but_does_not_overwrite_another_game()
    {
        Localization.SetLocale(Locale.English);
        EnterAtBed();
        Assert.Equal(["Day 3, Kenanga Lane"], Names());
        Localization.SetLocale(Locale.Indonesia);
        EnterAtBed();
        Assert.Equal(["Hari 4, Gang Kenanga"], Names());

        _play.WaitUntil(GLOBAL.App.ToMainMenu).BeginGame("Sari").At("21:00").TapBed().Tap("Simpan & Tidur").Tap("Local_0");
        _play.Wait(seconds: 1).Strike(Key.Enter).Wait(seconds: 1);
        Assert.Equal(["Hari 4, Gang Kenanga"], Names());

        EnterAtBed();
        Assert.Equal(["Hari 3, Gang Kenanga", "Hari 4, Gang Kenanga"], Names());

        static IEnumerable<string?> Names() =>
            UserFileService.Slots.Values.Where(static file => !file.isEmpty).Select(static file => file.fileName).Order();
    }

    [Fact]
    public void Overwriting_later_days_of_player_with_same_name_asks_first()
    {
        SystemLocator.GameClock.Set(Time.Parse("10:00"), new Date(9, Month.Jan, 1));
        _play.Save("Local_0").WaitUntil(GLOBAL.App.ToMainMenu).BeginGame();
        _play.At("21:00").TapBed().Tap("Simpan & Tidur").Tap("Local_0").Wait(seconds: 1);
        Assert.True(_play.Has("no"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // older saves have no playthrough number
    public void Two_games_with_same_player_name_use_different_slots(bool isOld)
    {
        SaveAtBed();
        _play.WaitUntil(GLOBAL.App.ToMainMenu);
        UserFileService.ResetCache(); // as if loading the list had failed
        _play.BeginGame().Sleep().See<Widget>("phone");
        SaveAtBed();
        Assert.Equal(("Hari 3, Gang Kenanga", "Hari 4, Gang Kenanga"), Names());

        _play.Restart().Load("Local_0");
        for (int night = 0; night < 2; night++) EnterAtBed();
        Assert.Equal(("Hari 5, Gang Kenanga", "Hari 4, Gang Kenanga"), Names());

        _play.At("21:00").TapBed().Tap("Simpan & Tidur").Tap("Local_1").Wait(seconds: 1);
        Assert.True(_play.Has("no"));

        void SaveAtBed()
        {
            JsonNode life = JsonSerializer.SerializeToNode(SystemLocator.PlayerSystem.Save())!;
            if (isOld) life.AsObject().Remove("life");
            SystemLocator.PlayerSystem.Load(life);
            EnterAtBed();
        }

        static (string?, string?) Names() =>
            (UserFileService.GetFile(UserFileType.Local_0).fileName, UserFileService.GetFile(UserFileType.Local_1).fileName);
    }

    [Fact]
    public void Extra_slot_appears_when_all_slots_belong_to_other_games()
    {
        _play.Save("Local_0").Save("Local_1").Save("Local_2").WaitUntil(GLOBAL.App.ToMainMenu).BeginGame("Sari");
        EnterAtBed();
        _play.Restart().Load("Net_0");
        Assert.Equal("Sari", GLOBAL.Player.Name);
    }

    [Fact]
    public void Save_name_tells_day_and_street_where_game_continues()
    {
        while (Date.Now.GetWeekday() != Weekday.Sat) _play.Sleep().See<Widget>("phone");
        CutsceneGraph wedding = _play.Stage.Content.Get<CutsceneGraph>("Reza Wedding");
        SystemLocator.CutsceneSystem.SetComplete(wedding, Date.Now); // skips the cutscene
        JsonNode life = JsonSerializer.SerializeToNode(SystemLocator.PlayerSystem.Save())!;
        (life["weddingCutsceneID"], life["haveHouse"]) = (wedding.id, true);
        SystemLocator.PlayerSystem.Load(life);

        // After the wedding, the game continues in the couple's house.
        Assert.Equal("Jalan Kamboja", SleepAndSave());
        Assert.Equal((Weekday.Mon, GLOBAL.HomeScene), (Date.Now.GetWeekday(), GLOBAL.CurrentScene)); // the wedding has taken all Sunday
        _play.Wait(seconds: 3).RideTo("Rumah Ibu");
        Assert.Equal("Gang Kenanga", SleepAndSave());

        string SleepAndSave()
        {
            EnterAtBed();
            string[] name = UserFileService.GetFile(UserFileType.Local_0).fileName!.Split(", ");
            Assert.Equal($"Hari {Date.Now.GetDayOfStory()}", name[0]);
            return name[1];
        }
    }

    private void EnterAtBed()
    {
        _play.At("21:00").TapBed();
        for (int step = 0; step < 3; step++) _play.Wait(seconds: 1).Strike(Key.Enter);
        _play.See<Widget>("phone");
    }

    private string Save(string slot)
    {
        string moment = Moment;
        _play.Save(slot);
        return moment;
    }

    private string Load(string slot)
    {
        _play.Load(slot);
        return Moment;
    }

    private string LeaveAndLoad(string slot)
    {
        _play.WaitUntil(GLOBAL.App.ToMainMenu); // as soon as it is possible
        return Load(slot);
    }

    private static void Get(int id, int count) =>
        SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(id)!, ItemQuality.Biasa, count);
}
