using System.Collections;
using System.Numerics;
using actor;
using ads;
using engine.tests;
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

public sealed class AppTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly List<string> _events = [];

    public AppTests()
    {
        Booting.Start(_testStage.Stage);
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        EVENT.Register<ShowMessageRequest>(request => _events.Add(request.info));
    }

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Failed_start_of_a_new_game_returns_to_the_main_menu()
    {
        FailingSystem failingSystem = AddFailingSystem();

        GLOBAL.App.PlayNewGame("Ayu");
        GLOBAL.App.PlayNewGame("Ayu"); // ignored, since a game is starting
        CloseMessage();

        Assert.True(_testStage.CanUse("newGame"));
        Assert.Contains("ada yang tidak beres", Assert.Single(_events));
        Assert.Equal(1, failingSystem.StartedGames);
    }

    [Fact]
    public void Failed_scene_change_brings_the_player_character_home()
    {
        BeginGame();
        GLOBAL.App.LoadArea(SceneData.Empty);
        CloseMessage();

        Assert.Contains("mengantarmu pulang", Assert.Single(_events));
        Assert.Equal(GLOBAL.MotherHouseScene, GLOBAL.CurrentScene);
        Assert.True(_testStage.CanUse("phone") && SystemLocator.InputService.Enabled && SystemLocator.GameClock.IsRunning);
    }

    [Fact]
    public void Save_that_fails_to_load_returns_to_the_menu_and_stays_unchanged()
    {
        BeginGame();
        Save("Hidupku");
        UserFile saved = UserFileService.GetFile(UserFileType.Local_0);
        ReturnToMainMenu();
        AddFailingSystem();

        GLOBAL.App.PlayFromSaveFile(saved);
        CloseMessage();

        Assert.True(_testStage.CanUse("newGame"));
        Assert.Contains("belum bisa dibuka", Assert.Single(_events));
        Assert.Same(saved, UserFileService.GetFile(UserFileType.Local_0));
    }

    [Fact]
    public void Old_save_asks_for_a_name_and_reports_lost_parts()
    {
        _testStage.Play(seconds: 0.5f);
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
            systemData = new SerializeData([new SystemData("Kuda Terbang", "{}")]),
        });
        TypeName("Ayu");
        CloseMessage();

        Assert.Equal("Ayu, so_Scene - Warteg, 12/Mei/2 14:20", $"{GLOBAL.Player.Name}, {GLOBAL.CurrentScene}, {Date.Now} {Time.Now}");
        Assert.Contains("tidak ikut pulang", Assert.Single(_events));
        _testStage.StepUntil(() => Directory.Exists(Path.Combine(_testStage.Folder, "originals")));
    }

    [Fact]
    public void Player_who_chose_the_name_Player_is_not_asked_again_after_loading()
    {
        BeginGame(name: "Player");
        Save("Hidupku");
        ReturnToMainMenu();

        GLOBAL.App.PlayFromSaveFile(UserFileService.GetFile(UserFileType.Local_0));
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow || _testStage.CanUse("input"));

        Assert.False(_testStage.CanUse("input"));
        Assert.Equal("Player", GLOBAL.Player.Name);
    }

    [Fact]
    public void Failed_save_is_reported_and_the_game_goes_on()
    {
        BeginGame();
        foreach (string fileName in (string[])["saves.db", "saves.db-journal", "saves.db-wal"])
        {
            Directory.CreateDirectory(Path.Combine(_testStage.Folder, fileName));
        }

        Save("Hidupku");
        CloseMessage();

        Assert.True(UserFileService.GetFile(UserFileType.Local_0).isEmpty);
        Assert.True(_testStage.CanUse("phone") && SystemLocator.GameClock.IsRunning);
    }

    [Fact]
    public void Save_without_a_name_is_cancelled_and_the_game_goes_on()
    {
        BeginGame();
        RoutineInstance coroutine = RequestSave(sleep: true);
        _testStage.StepUntil(() => _testStage.CanUse("input"));
        new InputSimulator(_testStage).PressKeys(Key.Escape);
        _testStage.StepUntil(() => coroutine.IsComplete);

        Assert.Empty(_events);
        Assert.True(UserFileService.GetFile(UserFileType.Local_0).isEmpty);
        Assert.True(_testStage.CanUse("phone"));
    }

    [Fact]
    public void Save_before_sleep_is_written_before_the_next_day_begins()
    {
        BeginGame();
        Date evening = Date.Now;
        RequestSave(sleep: true);
        TypeName("Hidupku");
        _testStage.StepUntil(static () => !UserFileService.GetFile(UserFileType.Local_0).isEmpty);

        Assert.Equal(evening, Date.Now);
    }

    [Fact]
    public void Failed_save_before_sleep_leaves_no_busy_overlay()
    {
        BeginGame();
        new FailingQuest { name = "Rahasia", id = 0, questName = default, questDescription = default }.Start();
        bool isBusy = true;
        GameEvents.DayStarted += () => isBusy = UISystem.GetPopUp<PopUpBuffering>().IsOpen;
        RequestSave(sleep: true);
        TypeName("Hidupku");
        CloseMessage();

        Assert.False(isBusy);
        Assert.Single(_events);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Saving_is_refused_in_the_menu_and_during_a_scene_change(bool isInMenu)
    {
        if (!isInMenu)
        {
            BeginGame();
            GLOBAL.App.LoadArea(_testStage.Stage.Content.Get<SceneData>("so_Scene - Area 1"));
        }
        RequestSave(sleep: false);
        CloseMessage();

        Assert.Contains("masih ada yang berjalan", Assert.Single(_events));
        Assert.False(_testStage.CanUse("input"));
    }

    [Theory]
    [InlineData("06:00", 90, "07:30", 90)]
    [InlineData("23:00", 300, "02:00", 180)] // limited to two o'clock at night
    public void Forwarded_hours_pass_at_once_and_are_reported_once(string from, int minutes, string to, int expectedMinutes)
    {
        BeginGame();
        SystemLocator.GameClock.Set(Time.Parse(from), Date.Now);
        int eventCount = 0, forwarded = 0;
        GameEvents.TimeChanged += () => eventCount++;
        GameEvents.TimeForwarded += passedMinutes => forwarded = passedMinutes;

        Assert.True(GLOBAL.App.ForwardTime(minutes, "Membaca"));
        _testStage.StepUntil(() => forwarded > 0);

        Assert.Equal(expectedMinutes, forwarded);
        Assert.InRange(Time.Now.TotalMinutes() - Time.Parse(to).TotalMinutes(), 0, 2);
        Assert.InRange(eventCount, 1, 3);
    }

    [Theory]
    [InlineData("21:00", "3/Jan/1 06:0")]
    [InlineData("23:59", "3/Jan/1 06:0")]
    [InlineData("00:30", "2/Jan/1 06:0")] // already the next day by calendar
    [InlineData("02:15", "2/Jan/1 10:0")]
    [InlineData("04:00", "2/Jan/1 10:0")]
    public void Late_bedtime_never_skips_a_day(string bedtime, string morning)
    {
        BeginGame();
        SystemLocator.GameClock.Set(Time.Parse(bedtime), Date.Now);
        int days = 0;
        GameEvents.DayStarted += () => days++;

        if (!GLOBAL.App.ToNextDay()) CloseMessage(); // sleep has begun by itself at two
        _testStage.StepUntil(() => days > 0);

        Assert.StartsWith(morning, $"{Date.Now} {Time.Now}");
    }

    [Fact]
    public void Staying_up_past_two_ends_beside_the_bed_at_home()
    {
        BeginGame();
        GLOBAL.App.LoadArea(_testStage.Stage.Content.Get<SceneData>("so_Scene - Area 1"));
        _testStage.Play(seconds: 3);
        SystemLocator.GameClock.Set(Time.Parse("01:59"), Date.Now);
        _testStage.Play(seconds: 2);
        CloseMessage();
        _testStage.Play(seconds: 3);

        Assert.Contains("tertidur sambil berdiri", Assert.Single(_events));
        Assert.Equal("2/Jan/1 10:0", $"{Date.Now} {Time.Now}"[..12]);
        Assert.Equal((GLOBAL.HomeScene, GLOBAL.HomeScene.defaultSpawnPosition), (GLOBAL.CurrentScene, GLOBAL.Player.Position));
    }

    [Fact]
    public void Clock_stands_still_while_the_late_night_message_is_open()
    {
        BeginGame();
        SystemLocator.GameClock.Set(Time.Parse("02:30"), Date.Now);
        _testStage.StepUntil(() => _testStage.CanUse("ok"));
        _testStage.Play(seconds: 3);

        Assert.Equal("02:30", $"{Time.Now}");
    }

    [Fact]
    public void Menu_button_stays_visible_if_leaving_is_refused()
    {
        BeginGame();
        GLOBAL.App.JustForwardTime(10, "Membaca");
        UISystem.Panels.Push<SettingsMenu>();
        _testStage.Step();

        new InputSimulator(_testStage).Tap(_testStage.Stage.Canvases.Find("toMainMenu")!);
        _testStage.Play(seconds: 4);

        Assert.True(_testStage.CanUse("toMainMenu"));
    }

    [Fact]
    public void Main_menu_unloads_the_game_and_a_new_one_can_begin()
    {
        BeginGame();
        GLOBAL.Player.Locomotion!.Freeze(); // as during an action
        ReturnToMainMenu();

        Assert.DoesNotContain(_testStage.Stage.Scenes, scene => scene.Name == GLOBAL.MotherHouseScene.name);
        Assert.False(SystemLocator.GameClock.IsRunning || SystemLocator.InputService.Enabled);
        Assert.False(GLOBAL.App.LoadArea(GLOBAL.MotherHouseScene) || GLOBAL.App.FastTravel(GLOBAL.MotherHouseScene));
        BeginGame();
        Assert.True(SystemLocator.GameClock.IsRunning);
        GLOBAL.Player.Locomotion!.Move(Vector2.UnitX);
        Assert.NotEqual(Vector2.Zero, GLOBAL.Player.Locomotion.Velocity);
    }

    [Fact]
    public void Guide_and_notifications_of_one_game_do_not_appear_in_the_next()
    {
        BeginGame();
        ContentStore content = _testStage.Stage.Content;
        DirectionGuidePool.ShowNow(DirectionGuidePool.Set(content.Get<SceneData>("so_Scene - Area 1"), releaseOnArrival: false));
        SystemLocator.RelationSystem.DeclineSpecialItem(SystemLocator.ActorSystem.worldActors.First(), content.Get<ItemData>("Apel"));
        for (int i = 0; i < 9; i++) SystemLocator.UISystem.Notify("Kabar", icon: null);
        ReturnToMainMenu();
        BeginGame();

        Assert.Null(DirectionGuidePool.Goal);
        Assert.Null(SystemLocator.RelationSystem.LastGift);
        for (int i = 0; i < 30; i++)
        {
            _testStage.Play(seconds: 0.1f);
            Assert.Null(_testStage.Stage.Canvases.Find("notification"));
        }
    }

    [Fact]
    public void Ad_manager_changes_time_and_place_for_testers()
    {
        BeginGame();
        SceneData lane = _testStage.Stage.Content.Get<SceneData>("so_Scene - Area 1");
        AdManager manager = _testStage.Add("Ads").Add(new AdManager { TargetScene = lane });

        Assert.Equal(["12:30", "23:10", "20:10", "00:20"],
            [TimeAfter("10:30", AdManager.ForwardTime), TimeAfter("22:10", AdManager.ForwardTime),
             TimeAfter("22:10", AdManager.ReverseTime), TimeAfter("01:20", AdManager.ReverseTime)]);
        manager.FastTravel();
        _testStage.StepUntil(() => GLOBAL.CurrentScene == lane);

        static string TimeAfter(string time, Action step)
        {
            SystemLocator.GameClock.Set(Time.Parse(time), Date.DayOne);
            step();
            return $"{Time.Now}";
        }
    }

    private void BeginGame(string name = "Ayu")
    {
        GLOBAL.App.PlayNewGame(name);
        _testStage.StepUntil(() => _testStage.CanUse("phone") && !_testStage.CanUse("newGame"));
        _testStage.Play(seconds: 0.5f);
    }

    private void ReturnToMainMenu()
    {
        GLOBAL.App.ToMainMenu();
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        _testStage.Play(seconds: 0.5f);
    }

    /// <summary>Adds a system that fails at the start of every game.</summary>
    private FailingSystem AddFailingSystem()
    {
        var failingSystem = new FailingSystem();
        EVENT.Create();
        EVENT.Register<ShowMessageRequest>(request => _events.Add(request.info));
        RoutineInstance start = RoutineRunner.Run(SystemRegistry.Initialize([.. GameSystems.CreateAll(), failingSystem]), "systems");
        _testStage.StepUntil(() => start.IsComplete);
        return failingSystem;
    }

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
        _testStage.StepUntil(() => _testStage.CanUse("input"));
        new InputSimulator(_testStage).PressKeyCombination(Key.Control, Key.A).Type(name).PressKeys(Key.Enter);
    }

    private void CloseMessage()
    {
        _testStage.StepUntil(() => _testStage.CanUse("ok"));
        _testStage.Play(seconds: 1); // time to read it
        new InputSimulator(_testStage).PressKeys(Key.Enter);
        _testStage.Play(seconds: 0.5f);
    }

    private sealed class FailingSystem : IGameSystem
    {
        public string Alias => "Village";
        public int StartedGames { get; private set; }

        public IEnumerator Initialize() => Enumerable.Empty<object>().GetEnumerator();

        public void NewGame()
        {
            StartedGames++;
            BusyOverlayRequest.Raise(true);
            throw new InvalidOperationException("This system cannot start a game.");
        }

        public void Clear() => throw new InvalidOperationException("This system cannot be cleared.");
    }

    private sealed class FailingQuest : QuestData
    {
        public override IQuestInstance CreateInstance() => new Instance(this);

        private sealed class Instance(FailingQuest quest) : QuestInstance(quest)
        {
            public override string Serialize() => throw new InvalidOperationException("This quest cannot be saved.");
            protected override void StartTracking() { }
        }
    }
}
