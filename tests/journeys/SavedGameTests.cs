/*
 * Plays games through the bed, the menus and the Enter key, and compares what comes back from the
 * slots. CurrentState condenses a game into one text, which Save returns before saving and Load
 * after loading, so a round trip is a comparison of two strings. Other tests recognise a save by
 * its suggested name, which holds the day and the street, as read from the static UserFileService.
 * The constructor begins a game, so tests of the main menu must first restart or return there.
 */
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
using static shared.ItemNames;

namespace journeys;

/// <summary>Saving and loading, and the questions before a saved game is replaced.</summary>
public sealed class SavedGameTests : IDisposable
{
    private readonly GameDriver _driver = new();

    public SavedGameTests() => _driver.BeginGame();

    public void Dispose() => _driver.Dispose();

    /// <summary>
    /// Only what is in this text is compared by the round trips, so a value added here is checked
    /// by all of them. The position is rounded to one decimal to forgive tiny shifts, while the
    /// time must match to the minute.
    /// </summary>
    private static string CurrentState
    {
        get
        {
            IEnumerable<string> items = SystemLocator.InventorySystem.Bag.Stacks.Select(static slot => $"{slot.Count} x {slot.DataId}");
            return $"{GLOBAL.Player.Name} in {GLOBAL.CurrentScene} at {GLOBAL.Player.Position:0.0}, {Date.Now} {Time.Now}, " +
                $"{GLOBAL.Player.Energy} energy, {GLOBAL.Player.GetCurrency(Currency.Money)} coins, " +
                $"{GLOBAL.Player.GetStatLevel(StatType.Fitness)}, in {string.Join(", ", SystemLocator.CostumeSystem.Loadout.Equipped)}, " +
                $"with {string.Join(", ", items)}";
        }
    }

    [Fact]
    public void Three_saves_restore_their_own_state_after_restart()
    {
        string morning = Save("Local_0");

        _driver.GoTo("Area 1").SetTime("12:40");
        _driver.AddToBag(Apple, 3);
        GLOBAL.Player.SetCurrency(Currency.Money, 120);
        GLOBAL.Player.Energy = 33;
        string noon = Save("Local_1");

        _driver.GoTo("Area 2").GoTo("Toserba").SetTime("16:59");
        _driver.AddToBag(Soap, 7);
        SystemLocator.StatSystem.AddStat(StatType.Fitness, 60);
        CostumeData shirt = _driver.Stage.Content.Get<CostumeData>("Kaos Garis");
        SystemLocator.CostumeSystem.AddCostume(shirt);
        GLOBAL.Player.EquipCostume(CostumeType.Dress, shirt);
        string evening = Save("Local_2");

        _driver.Restart();
        // Loads in another order than it saved. The first load follows a restart, but the other
        // two follow a game that was just running, so anything left over from that game would
        // show.
        Assert.Equal(noon, Load("Local_1"));
        Assert.Equal(evening, ReturnToMenuAndLoad("Local_2"));
        Assert.Equal(morning, ReturnToMenuAndLoad("Local_0"));
        // Without this, the comparisons would also hold if all three states were the same.
        Assert.Equal(3, new HashSet<string> { morning, noon, evening }.Count);
    }

    [Fact]
    public void Loaded_game_can_be_saved_again()
    {
        Save("Local_0");
        ReturnToMenuAndLoad("Local_0");
        // Changes place, day and time after loading, so the second save into the slot must replace
        // the first to pass.
        _driver.GoTo("Area 1").GoTo("Rumah Ibu").Sleep().SetTime("07:15");
        string nextMorning = Save("Local_0");
        Assert.Equal(nextMorning, ReturnToMenuAndLoad("Local_0"));
    }

    [Fact]
    public void Save_and_sleep_continues_next_morning_also_after_load()
    {
        ChooseSlotAtBed("Local_0", time: "23:30").Type("Malam").Tap("ok").WaitForVillage();
        CheckIsNextMorning();

        _driver.Restart().Tap("loadGame").Tap("Local_1"); // an empty slot does nothing
        _driver.Tap("Local_0").WaitForVillage();
        CheckIsNextMorning();

        static void CheckIsNextMorning()
        {
            Assert.Equal(new Date(3, Month.Jan, 1), Date.Now);
            // Allows the clock to have run on a little since six: 6:07 gives 7 and passes, 6:10
            // gives 10 and fails.
            Assert.InRange(new Time(6, 0).MinutesUntil(Time.Now), 0, 9);
        }
    }

    [Fact]
    public void Enter_loads_last_game_wherever_the_pointer_is()
    {
        _driver.Save("Local_0").Restart().WaitFor<Widget>("loadGame");
        // Leaves the pointer in the middle of the screen, where it could point at something else
        // than what Enter should choose.
        _driver.MovePointer(_driver.Stage.Frame.Size / 2);
        PressEnter(); // opens the list of saved games
        PressEnter(); // loads the last one
        _driver.WaitForVillage();
    }

    [Fact]
    public void Suggested_save_name_is_in_current_language()
    {
        Localization.SetLocale(Locale.English);
        SaveAndSleepByEnter();
        Assert.Equal(["Day 3, Kenanga Lane"], SaveNames());
        Localization.SetLocale(Locale.Indonesia);
        SaveAndSleepByEnter();
        // A single name also shows that the second night went into the slot of the first.
        Assert.Equal(["Hari 4, Gang Kenanga"], SaveNames());
    }

    [Fact]
    public void Enter_does_not_overwrite_another_game_but_saves_in_free_slot()
    {
        SaveAndSleepByEnter();
        SaveAndSleepByEnter();
        _driver.ReturnToMainMenu().BeginGame("Sari");
        // The slot belongs to the first game, so a question opens, and the next Enter answers it.
        ChooseSlotAtBed("Local_0");
        PressEnter(); // chooses no
        _driver.Wait(seconds: 1);
        Assert.Equal(["Hari 4, Gang Kenanga"], SaveNames());

        SaveAndSleepByEnter();
        // The new game has reached day 3 in a slot of its own, and the older save of day 4 is
        // still there.
        Assert.Equal(["Hari 3, Gang Kenanga", "Hari 4, Gang Kenanga"], SaveNames());
    }

    [Fact]
    public void Overwriting_later_days_of_player_with_same_name_asks_first()
    {
        // The new game has the same player name but starts at an earlier day, so the name alone
        // must not be enough to overwrite without a question.
        SystemLocator.GameClock.Set(Time.Parse("10:00"), new Date(9, Month.Jan, 1));
        _driver.Save("Local_0").ReturnToMainMenu().BeginGame();
        ChooseSlotAtBed("Local_0").Wait(seconds: 1);
        Assert.True(_driver.IsConfirmationOpen);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // as in older saves
    public void Two_games_with_same_player_name_use_different_slots(bool havePlaythroughNumbers)
    {
        // The first game is saved on day 3, the second one on day 4.
        if (!havePlaythroughNumbers) RemovePlaythroughNumber();
        SaveAndSleepByEnter();
        _driver.ReturnToMainMenu();
        UserFileService.ResetCache(); // as if loading the list had failed
        // The additional night puts the second game a day ahead, so that the names of the two
        // saves differ.
        _driver.BeginGame().Sleep().WaitForVillage();
        if (!havePlaythroughNumbers) RemovePlaythroughNumber();
        SaveAndSleepByEnter();
        Assert.Equal(("Hari 3, Gang Kenanga", "Hari 4, Gang Kenanga"), Names());

        // After two more nights in the first game, its own slot has changed.
        _driver.Restart().Load("Local_0");
        // From day 3, the two nights lead to days 4 and 5. The name in the other slot must not
        // change.
        for (int night = 0; night < 2; night++) SaveAndSleepByEnter();
        Assert.Equal(("Hari 5, Gang Kenanga", "Hari 4, Gang Kenanga"), Names());

        // The slot of the second game is protected by a question.
        ChooseSlotAtBed("Local_1").Wait(seconds: 1);
        Assert.True(_driver.IsConfirmationOpen);

        // Takes the number out of the player's saved data and loads the rest back, so the running
        // game is like one from a save that never had it.
        static void RemovePlaythroughNumber()
        {
            JsonNode playerData = JsonSerializer.SerializeToNode(SystemLocator.PlayerSystem.Save())!;
            playerData.AsObject().Remove("life");
            SystemLocator.PlayerSystem.Load(playerData);
        }

        static (string?, string?) Names() =>
            (UserFileService.GetFile(UserFileType.Local_0).fileName, UserFileService.GetFile(UserFileType.Local_1).fileName);
    }

    [Fact]
    public void Extra_slot_appears_when_all_slots_belong_to_other_games()
    {
        _driver.Save("Local_0").Save("Local_1").Save("Local_2").ReturnToMainMenu().BeginGame("Sari");
        SaveAndSleepByEnter();
        _driver.Restart().Load("Net_0"); // the extra slot
        // Only the second game has this name, so the save in the extra slot must be its own.
        Assert.Equal("Sari", GLOBAL.Player.Name);
    }

    [Fact]
    public void Save_name_tells_day_and_street_where_game_continues()
    {
        while (Date.Now.GetWeekday() != Weekday.Sat) _driver.Sleep().WaitForVillage();
        CutsceneGraph wedding = _driver.Stage.Content.Get<CutsceneGraph>("Reza Wedding");
        SystemLocator.CutsceneSystem.SetComplete(wedding, Date.Now); // skips the cutscene
        JsonNode playerData = JsonSerializer.SerializeToNode(SystemLocator.PlayerSystem.Save())!;
        // Marriage and house are written into the player's data and loaded back, which spares the
        // test the whole story up to the wedding.
        playerData["weddingCutsceneID"] = wedding.id;
        playerData["haveHouse"] = true;
        SystemLocator.PlayerSystem.Load(playerData);

        // After the wedding, the game continues in the couple's house.
        Assert.Equal("Jalan Kamboja", SleepAndSave());
        Assert.Equal((Weekday.Mon, GLOBAL.HomeScene), (Date.Now.GetWeekday(), GLOBAL.CurrentScene)); // the wedding has taken all Sunday
        _driver.Wait(seconds: 3).FastTravelTo("Rumah Ibu");
        Assert.Equal("Gang Kenanga", SleepAndSave());

        // The date is read after the night, so the name must give the day on which the game goes
        // on, not the evening of the save. "Hari 9, Gang Kenanga" splits into the day, checked
        // here, and the street, which is returned.
        string SleepAndSave()
        {
            SaveAndSleepByEnter();
            string[] name = UserFileService.GetFile(UserFileType.Local_0).fileName!.Split(", ");
            Assert.Equal($"Hari {Date.Now.GetDayOfStory()}", name[0]);
            return name[1];
        }
    }

    /// <summary>
    /// Sorted as text, so the slots' own order does not matter, but "Hari 10" would come before
    /// "Hari 9".
    /// </summary>
    private static IEnumerable<string?> SaveNames() =>
        UserFileService.Slots.Values.Where(static file => !file.isEmpty).Select(static file => file.fileName).Order();

    /// <summary>Chooses to save and sleep in the menu at the bed, and then a slot for the save.</summary>
    private GameDriver ChooseSlotAtBed(string slot, string time = "21:00") =>
        _driver.SetTime(time).TapBed().Tap("Simpan & Tidur").Tap(slot);

    /// <summary>
    /// Sends exactly three presses, so it suits only cases where the suggested slot raises no
    /// question. One more screen would take a press meant for the next and keep the village from
    /// appearing.
    /// </summary>
    private void SaveAndSleepByEnter()
    {
        _driver.SetTime("21:00").TapBed();
        PressEnter(); // chooses to save and sleep
        PressEnter(); // accepts the suggested slot
        PressEnter(); // accepts the suggested name
        _driver.WaitForVillage();
    }

    /// <summary>Presses Enter once the screen has been open long enough to react.</summary>
    private void PressEnter() => _driver.Wait(seconds: 1).PressKeys(Key.Enter);

    private string Save(string slot)
    {
        // Taken before saving, so that it describes the game as it goes into the slot.
        string state = CurrentState;
        _driver.Save(slot);
        return state;
    }

    private string Load(string slot)
    {
        _driver.Load(slot);
        return CurrentState;
    }

    private string ReturnToMenuAndLoad(string slot)
    {
        _driver.ReturnToMainMenu(); // as soon as it is possible
        return Load(slot);
    }
}
