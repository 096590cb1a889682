/*
 * Drives the whole program through its changes of state, with typed names and key presses, and
 * checks where the player ends up and which messages appear. BeginGame, Save, LoadOldSave and
 * ReturnToMainMenu bring it into a state, and StepUntil lets it run until a condition holds.
 * Messages are collected through a ShowMessageRequest listener and compared by short parts of
 * their text. Failures are provoked by a system or quest that throws, by an empty scene or by
 * folders in the way of the save file.
 */
using System.Collections;
using System.Numerics;
using actor;
using environment;
using flows;
using gameEvent;
using item;
using quest;
using relation;
using save;
using screens;
using time;
using tovarine.util;
using userInterface;

namespace core.tests;

/// <summary>
/// Starting, loading, saving and leaving a game, changes of place, skipped hours and nights, and what the player sees when one of them
/// fails.
/// </summary>
public sealed class AppTests : IDisposable
{
    // Parts of the messages to the player.
    private const string SomethingWentWrong = "ada yang tidak beres";
    private const string TakenHome = "mengantarmu pulang";
    private const string CannotBeOpened = "belum bisa dibuka";
    private const string SomethingIsMissing = "tidak ikut pulang";
    private const string NotNow = "masih ada yang berjalan";
    private const string FellAsleep = "tertidur sambil berdiri";

    private readonly TestStage _testStage = new();
    private readonly List<string> _messages = []; // shown to the player

    public AppTests()
    {
        _testStage.StartProgram();
        // Registered once the program runs. AddFailingSystem creates the events anew and therefore
        // has to register this listener again.
        EVENT.Register<ShowMessageRequest>(request => _messages.Add(request.info));
    }

    private SceneData Lane => _testStage.Stage.Content.Get<SceneData>("Area 1");

    /// <summary>Whether the player is asked for a name, of the player character or of a saved game.</summary>
    private bool IsAskedForName => _testStage.CanUse("input");

    /// <summary>
    /// The village counts as running only if the player can also act in it and its time passes.
    /// After a failed action, one of these could still be switched off.
    /// </summary>
    private bool IsVillageRunning => _testStage.IsInVillage && SystemLocator.InputService.Enabled && SystemLocator.GameClock.IsRunning;

    /// <summary>
    /// Errors are not checked here, because several tests cause them on purpose.
    /// </summary>
    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Failed_start_of_a_new_game_returns_to_the_main_menu()
    {
        FailingSystem failingSystem = AddFailingSystem();

        GLOBAL.App.PlayNewGame("Ayu");
        GLOBAL.App.PlayNewGame("Ayu"); // ignored, since a game is starting
        CloseMessage();

        Assert.True(_testStage.IsInMainMenu);
        Assert.Contains(SomethingWentWrong, Assert.Single(_messages));
        // One start for two calls shows that the second was ignored.
        Assert.Equal(1, failingSystem.StartedGames);
    }

    [Fact]
    public void Failed_scene_change_brings_the_player_character_home()
    {
        BeginGame();
        // The empty scene can't be loaded, which makes the change of place fail.
        GLOBAL.App.LoadArea(SceneData.Empty);
        CloseMessage();

        Assert.Contains(TakenHome, Assert.Single(_messages));
        Assert.Equal(GLOBAL.MotherHouseScene, GLOBAL.CurrentScene);
        Assert.True(IsVillageRunning);
    }

    [Fact]
    public void Save_that_fails_to_load_returns_to_the_menu_and_stays_unchanged()
    {
        BeginGame();
        Save("Hidupku");
        UserFile saved = UserFileService.GetFile(UserFileType.Local_0);
        ReturnToMainMenu();
        // Added only now, so that the game that was saved could start normally.
        AddFailingSystem();

        GLOBAL.App.PlayFromSaveFile(saved);
        CloseMessage();

        Assert.True(_testStage.IsInMainMenu);
        Assert.Contains(CannotBeOpened, Assert.Single(_messages));
        // Compares the object itself and not its content, so a save that was written again would
        // be noticed.
        Assert.Same(saved, UserFileService.GetFile(UserFileType.Local_0));
    }

    [Fact]
    public void Save_of_an_older_version_asks_for_the_missing_name()
    {
        LoadOldSave();
        TypeName("Ayu");

        _testStage.StepUntil(() => GLOBAL.Player.Name == "Ayu");
    }

    [Fact]
    public void Save_of_an_older_version_continues_at_its_place_and_time()
    {
        LoadOldSave();
        TypeName("Ayu");
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);

        Assert.Equal("Warteg", GLOBAL.CurrentScene.ShortName);
        // Checked as soon as loading is over, before the clock has moved on from 14:20.
        Assert.Equal((new Date(12, Month.Mei, year: 2), new Time(14, 20)), (Date.Now, Time.Now));
    }

    [Fact]
    public void Save_with_an_unknown_part_is_backed_up_and_the_player_is_told()
    {
        // No system has this name, so this part of the save cannot be given to anyone.
        LoadOldSave(new SystemData("Kuda Terbang", "{}"));
        TypeName("Ayu");
        CloseMessage();

        Assert.Contains(SomethingIsMissing, Assert.Single(_messages));
        // The folder for the original save may appear after the message, so the test waits for it.
        _testStage.StepUntil(() => Directory.Exists(Path.Combine(_testStage.Folder, "originals")));
    }

    [Fact]
    public void Player_who_chose_the_name_Player_is_not_asked_again_after_loading()
    {
        BeginGame(name: "Player");
        Save("Hidupku");
        ReturnToMainMenu();

        GLOBAL.App.PlayFromSaveFile(UserFileService.GetFile(UserFileType.Local_0));
        // Waits for either outcome, so an unwanted question fails the check below instead of
        // making the test wait for a game that never starts.
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow || IsAskedForName);

        Assert.False(IsAskedForName);
        Assert.Equal("Player", GLOBAL.Player.Name);
    }

    [Fact]
    public void Failed_save_is_reported_and_the_game_goes_on()
    {
        BeginGame();
        // SQLite keeps its journal in files beside the database, so their names are blocked as
        // well.
        foreach (string fileName in (string[])["saves.db", "saves.db-journal", "saves.db-wal"]) // a folder can't be written as a file
        {
            Directory.CreateDirectory(Path.Combine(_testStage.Folder, fileName));
        }

        Save("Hidupku");
        CloseMessage();

        // The slot must not look filled after a failed save.
        Assert.True(UserFileService.GetFile(UserFileType.Local_0).isEmpty);
        Assert.True(IsVillageRunning);
    }

    [Fact]
    public void Save_without_a_name_is_cancelled_and_the_game_goes_on()
    {
        BeginGame();
        RoutineInstance coroutine = RequestSave(sleep: true);
        _testStage.StepUntil(() => IsAskedForName);
        new InputSimulator(_testStage).PressKeys(Key.Escape);
        // Cancelling has to end the routine too, or whoever waits for it would hang.
        _testStage.StepUntil(() => coroutine.IsComplete);

        Assert.Empty(_messages);
        Assert.True(UserFileService.GetFile(UserFileType.Local_0).isEmpty);
        Assert.True(_testStage.IsInVillage);
    }

    [Fact]
    public void Save_before_sleep_is_written_before_the_next_day_begins()
    {
        BeginGame();
        Date evening = Date.Now;
        RequestSave(sleep: true);
        TypeName("Hidupku");
        // Stops at the first moment at which the save exists. If the day had changed before that,
        // the date would no longer be that of the evening.
        _testStage.StepUntil(static () => !UserFileService.GetFile(UserFileType.Local_0).isEmpty);

        Assert.Equal(evening, Date.Now);
    }

    [Fact]
    public void Failed_save_before_sleep_leaves_no_busy_overlay()
    {
        BeginGame();
        // Its Serialize throws, so the failure arises while the save is being put together and not
        // while it is written.
        new FailingQuest { name = "Rahasia", id = 0, questName = default, questDescription = default }.Start();
        // Starts as true, so the test also fails if the next day never begins.
        bool isBusy = true;
        GameEvents.DayStarted += () => isBusy = UISystem.GetPopUp<PopUpBuffering>().IsOpen;
        RequestSave(sleep: true);
        TypeName("Hidupku");
        CloseMessage();

        Assert.False(isBusy);
        Assert.Single(_messages);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Saving_is_refused_in_the_menu_and_during_a_scene_change(bool isInMenu)
    {
        if (!isInMenu)
        {
            BeginGame();
            // There is no wait here, so the save is requested in the middle of the scene change.
            GLOBAL.App.LoadArea(Lane);
        }
        RequestSave(sleep: false);
        CloseMessage();

        Assert.Contains(NotNow, Assert.Single(_messages));
        Assert.False(IsAskedForName);
    }

    /// <summary>
    /// In the second row, 300 minutes from 23:00 would end at 04:00. The skip stops at 02:00, so
    /// only 180 minutes pass and are reported.
    /// </summary>
    [Theory]
    [InlineData("06:00", 90, "07:30", 90)]
    [InlineData("23:00", 300, "02:00", 180)] // at two o'clock, the player character falls asleep
    public void Forwarded_hours_pass_until_two_at_night(string from, int minutes, string expectedTime, int expectedMinutes)
    {
        BeginGame();
        SystemLocator.GameClock.Set(Time.Parse(from), Date.Now);
        int forwardedMinutes = 0;
        GameEvents.TimeForwarded += passedMinutes => forwardedMinutes = passedMinutes;

        Assert.True(GLOBAL.App.ForwardTime(minutes, "Membaca"));
        _testStage.StepUntil(() => forwardedMinutes > 0);

        Assert.Equal(expectedMinutes, forwardedMinutes);
        // Up to two minutes more are accepted, as the clock may move on before it is read.
        Assert.InRange(Time.Parse(expectedTime).MinutesUntil(Time.Now), 0, 2); // the clock runs again
    }

    [Fact]
    public void Forwarded_hours_do_not_raise_an_event_for_each_minute()
    {
        BeginGame();
        int eventCount = 0;
        bool isForwarded = false;
        GameEvents.TimeChanged += () => eventCount++;
        GameEvents.TimeForwarded += _ => isForwarded = true;

        GLOBAL.App.ForwardTime(90, "Membaca");
        _testStage.StepUntil(() => isForwarded);

        // Ninety skipped minutes may raise a few events in total, not ninety. The range leaves
        // room for the normal running of the clock.
        Assert.InRange(eventCount, 1, 3);
    }

    /// <summary>The game begins on 2 January.</summary>
    [Theory]
    [InlineData("21:00", 3, 6)]
    [InlineData("23:59", 3, 6)]
    [InlineData("00:30", 2, 6)] // already the next day by calendar
    [InlineData("02:15", 2, 10)]
    [InlineData("04:00", 2, 10)]
    public void Late_bedtime_never_skips_a_day(string bedtime, int expectedDay, int expectedHour)
    {
        BeginGame();
        // The date stays 2 January in each row. From 21:00 or 23:59, the next morning is therefore
        // the 3rd, but 00:30 already belongs to the 2nd, whose morning is still to come. After
        // two, she sleeps until 10 on that same day.
        SystemLocator.GameClock.Set(Time.Parse(bedtime), Date.Now);
        bool hasDayStarted = false;
        GameEvents.DayStarted += () => hasDayStarted = true;

        // ToNextDay returns false if it is too late to go to bed. Then the day starts only after
        // the message about falling asleep is closed.
        if (!GLOBAL.App.ToNextDay()) CloseMessage(); // after two, the player character falls asleep by herself
        _testStage.StepUntil(() => hasDayStarted);

        Assert.Equal((expectedDay, expectedHour), (Date.Now.date, Time.Now.hour));
    }

    [Fact]
    public void Staying_up_past_two_ends_beside_the_bed_at_home()
    {
        BeginGame();
        GLOBAL.App.LoadArea(Lane);
        _testStage.StepUntil(() => GLOBAL.CurrentScene == Lane && !GLOBAL.App.IsInFlow);
        // The clock runs the last minute to two o'clock by itself, and CloseMessage waits for the
        // message that follows.
        SystemLocator.GameClock.Set(Time.Parse("01:59"), Date.Now);
        CloseMessage();
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);

        Assert.Contains(FellAsleep, Assert.Single(_messages));
        Assert.Equal((2, 10), (Date.Now.date, Time.Now.hour));
        Assert.Equal(GLOBAL.HomeScene, GLOBAL.CurrentScene);
        // The position is checked as well, since she was outdoors and must not wake up at her
        // coordinates from there.
        Assert.Equal(GLOBAL.HomeScene.defaultSpawnPosition, GLOBAL.Player.Position);
    }

    [Fact]
    public void Clock_stands_still_while_the_late_night_message_is_open()
    {
        BeginGame();
        SystemLocator.GameClock.Set(Time.Parse("02:30"), Date.Now);
        _testStage.StepUntil(() => _testStage.CanUse("ok"));
        _testStage.Play(seconds: 3);

        // A running clock would have moved on during these three seconds.
        Assert.Equal("02:30", $"{Time.Now}");
    }

    [Fact]
    public void Menu_button_stays_visible_if_leaving_is_refused()
    {
        BeginGame();
        // Skipping time keeps the program busy, which is why the tap on the menu button below is
        // refused.
        GLOBAL.App.JustForwardTime(10, "Membaca");
        UISystem.Panels.Push<SettingsMenu>();
        _testStage.Step();

        new InputSimulator(_testStage).Tap(_testStage.Stage.Canvases.Find("toMainMenu")!);
        // Long enough for a button that was hidden by the tap to be missed if it did not come
        // back.
        _testStage.Play(seconds: 4);

        Assert.True(_testStage.CanUse("toMainMenu"));
    }

    [Fact]
    public void Main_menu_unloads_the_village_and_stops_its_clock()
    {
        BeginGame();
        Assert.True(IsVillageRunning);

        ReturnToMainMenu();

        Assert.DoesNotContain(_testStage.Stage.Scenes, static scene => scene.Name == GLOBAL.MotherHouseScene.name);
        Assert.False(SystemLocator.GameClock.IsRunning);
        Assert.False(SystemLocator.InputService.Enabled);
    }

    [Fact]
    public void No_place_can_be_entered_from_the_main_menu()
    {
        // Both calls must refuse with false, as there is no game in which to change places.
        Assert.False(GLOBAL.App.LoadArea(GLOBAL.MotherHouseScene));
        Assert.False(GLOBAL.App.FastTravel(GLOBAL.MotherHouseScene));
    }

    [Fact]
    public void Player_character_frozen_in_one_game_can_walk_in_the_next()
    {
        BeginGame();
        GLOBAL.Player.Locomotion!.Freeze(); // as during an action
        ReturnToMainMenu();
        BeginGame();

        GLOBAL.Player.Locomotion!.Move(Vector2.UnitX);

        // No step is needed in between: Move itself sets the velocity unless she is frozen.
        Assert.NotEqual(Vector2.Zero, GLOBAL.Player.Locomotion.Velocity);
    }

    [Fact]
    public void Guide_and_last_gift_of_one_game_are_gone_in_the_next()
    {
        BeginGame();
        // Without release on arrival, reaching the place doesn't end the guide, so it is still
        // there when the game is left.
        DirectionGuidePool.ShowNow(DirectionGuidePool.Set(Lane, releaseOnArrival: false));
        ItemData gift = _testStage.Stage.Content.Get<ItemData>("Apel");
        SystemLocator.RelationSystem.DeclineSpecialItem(SystemLocator.ActorSystem.worldActors.First(), gift);
        // These two checks make sure that there is something to clear, otherwise the ones at the
        // end would prove nothing.
        Assert.NotNull(DirectionGuidePool.Goal);
        Assert.NotNull(SystemLocator.RelationSystem.LastGift);

        ReturnToMainMenu();
        BeginGame();

        Assert.Null(DirectionGuidePool.Goal);
        Assert.Null(SystemLocator.RelationSystem.LastGift);
    }

    [Fact]
    public void Queued_notifications_of_one_game_do_not_appear_in_the_next()
    {
        BeginGame();
        // Nine are sent, so several are still queued when the first one is visible and the game is
        // left.
        for (int i = 0; i < 9; i++) SystemLocator.UISystem.Notify("Kabar", icon: null);
        _testStage.StepUntil(() => _testStage.Stage.Canvases.Find("notification") is not null); // the first of them
        ReturnToMainMenu();
        BeginGame();

        // Looks thirty times within three seconds, so that even a notification that is shown
        // briefly would be noticed.
        for (int i = 0; i < 30; i++)
        {
            _testStage.Play(seconds: 0.1f);
            Assert.Null(_testStage.Stage.Canvases.Find("notification"));
        }
    }

    private void BeginGame(string name = "Ayu")
    {
        GLOBAL.App.PlayNewGame(name);
        // The village can be there while the main menu is still open, so both are checked. The
        // half second afterwards lets the change finish.
        _testStage.StepUntil(() => _testStage.IsInVillage && !_testStage.IsInMainMenu);
        _testStage.Play(seconds: 0.5f);
    }

    private void ReturnToMainMenu()
    {
        GLOBAL.App.ToMainMenu();
        _testStage.StepUntil(() => _testStage.IsInMainMenu);
        _testStage.Play(seconds: 0.5f);
    }

    /// <summary>Loads a save of an older version, in which the player character has no name yet.</summary>
    private void LoadOldSave(params SystemData[] systemData)
    {
        _testStage.Play(seconds: 0.5f);
        // The name "Player" in the old format means that none was chosen. A game begun under that
        // name in the current format is not asked again.
        GLOBAL.App.PlayFromSaveFile(new UserFile
        {
            playerName = "Player",
            oldGlobalSerialize = new OldGlobalSerialize
            {
                isValid = true,
                time = new TempTime(minutes: 20, hour: 14),
                date = new TempDate(12, (int)Month.Mei, 2),
                lastScene = "so_Scene - Warteg",
            },
            systemData = new SerializeData(systemData),
        });
    }

    /// <summary>Adds a system that fails at the start of every game.</summary>
    private FailingSystem AddFailingSystem()
    {
        var failingSystem = new FailingSystem();
        // Creating the events anew drops the earlier listeners, so the one for messages is added
        // again before the systems start. The failing system stands last in the list, behind the
        // real ones.
        EVENT.Create();
        EVENT.Register<ShowMessageRequest>(request => _messages.Add(request.info));
        RoutineInstance start = RoutineRunner.Run(SystemRegistry.Initialize([.. GameSystems.CreateAll(), failingSystem]), "systems");
        // A game may start only after the systems are ready.
        _testStage.StepUntil(() => start.IsComplete);
        return failingSystem;
    }

    /// <summary>
    /// Returns the running routine instead of waiting for it, because it stops at the question for
    /// a name, which the caller has to answer or cancel.
    /// </summary>
    private static RoutineInstance RequestSave(bool sleep) =>
        RoutineRunner.Run(SaveGameRequest.SaveRoutine(UserFileType.Local_0, sleep, forceOpen: false), "Save request");

    private void Save(string name)
    {
        RoutineInstance coroutine = RequestSave(sleep: false);
        TypeName(name);
        _testStage.StepUntil(() => coroutine.IsComplete);
    }

    private void TypeName(string name)
    {
        _testStage.StepUntil(() => IsAskedForName);
        // Control+A selects a name that is already filled in, so that typing replaces it instead
        // of adding to it.
        new InputSimulator(_testStage).PressKeyCombination(Key.Control, Key.A).Type(name).PressKeys(Key.Enter);
    }

    private void CloseMessage()
    {
        _testStage.StepUntil(() => _testStage.CanUse("ok"));
        // Enter is pressed only after a second on screen, and the half second below lets the
        // program go on before the test continues.
        _testStage.Play(seconds: 1); // time to read it
        new InputSimulator(_testStage).PressKeys(Key.Enter);
        _testStage.Play(seconds: 0.5f);
    }

    private sealed class FailingSystem : IGameSystem
    {
        public string Alias => "Village";
        public int StartedGames { get; private set; }

        /// <summary>
        /// An empty routine, so that the program starts normally and the failure comes only with a
        /// game.
        /// </summary>
        public IEnumerator Initialize() => Enumerable.Empty<object>().GetEnumerator();

        public void NewGame()
        {
            StartedGames++;
            // The overlay is switched on before the failure, so the way back to the menu has to
            // remove it.
            BusyOverlayRequest.Raise(true);
            throw new InvalidOperationException("This system cannot start a game.");
        }

        /// <summary>
        /// Cleaning up after the failed start may fail in this system too, and the menu must be
        /// reached nevertheless.
        /// </summary>
        public void Clear() => throw new InvalidOperationException("This system cannot be cleared.");
    }

    private sealed class FailingQuest : QuestData
    {
        /// <summary>
        /// Creating the instance works, so the quest can start and fails only when it is saved.
        /// </summary>
        public override IQuestInstance CreateInstance() => new Instance(this);

        private sealed class Instance(FailingQuest quest) : QuestInstance(quest)
        {
            public override string Serialize() => throw new InvalidOperationException("This quest cannot be saved.");
            protected override void StartTracking() { }
        }
    }
}
