using System.Collections;
using actor;
using audio;
using core;
using cutscene;
using engine.tests;
using environment;
using gameEvent;
using time;
using tovarine.util;

namespace flows.tests;

/// <summary>Cutscenes that play within another flow, such as an arrival or a night, and may start flows of their own.</summary>
public sealed class CutsceneFlowTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly TestCutsceneSystem _cutsceneSystem = new();
    private readonly List<string> _events = [];

    public CutsceneFlowTests()
    {
        Booting.Start(_testStage.Stage);
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        EVENT.Create();
        RoutineInstance systems = RoutineRunner.Run(SystemRegistry.Initialize([_cutsceneSystem, .. GameSystems.CreateAll()]), "systems");
        _testStage.StepUntil(() => systems.IsComplete);
    }

    private static SceneData Lane => Stage.Current.Content.Get<SceneData>("so_Scene - Area 1");

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData("new game", "07:00")]
    [InlineData("night", "07:00")]
    [InlineData("door", "12:00")]
    [InlineData("ride", "12:00")]
    public void Cutscene_on_any_arrival_may_advance_the_clock_and_change_the_place(string arrival, string time)
    {
        bool hasPlaceMusic = false;
        if (arrival != "new game") BeginGame();
        _cutsceneSystem.Next = Cutscene();
        switch (arrival)
        {
            case "new game": BeginGame(); break;
            case "night": GLOBAL.App.ToNextDay(); break;
            case "door": RunAt("11:00", () => GLOBAL.App.LoadArea(Lane)); break;
            default: RunAt("11:00", () => GLOBAL.App.FastTravel(Lane)); break;
        }
        _testStage.StepUntil(() => _events.Count == 3 && !GLOBAL.App.IsInFlow);

        Assert.Equal(["an hour later", "Warteg", "an end"], _events);
        Assert.True(hasPlaceMusic);
        AssertPlayerCanAct();
        if (arrival != "new game") Assert.StartsWith(time[..2], $"{Time.Now}");

        IEnumerator Cutscene()
        {
            hasPlaceMusic = SystemLocator.AudioSystem.Theme.Sound == GLOBAL.SoundLibrary.MusicNow; // not that of the last place
            yield return GLOBAL.App.RunNestedFlow(static () => GLOBAL.App.ForwardTime(60, "Menunggu"));
            Assert.False(GLOBAL.App.LoadArea(Lane)); // the player can't leave meanwhile
            _events.Add("an hour later");
            yield return GLOBAL.App.RunNestedFlow(() => GLOBAL.App.LoadArea(_testStage.Stage.Content.Get<SceneData>("so_Scene - Warteg")));
            _events.Add(GLOBAL.CurrentScene.name[^6..]);
            yield return null;
            _events.Add("an end");
        }
    }

    [Fact]
    public void Failed_cutscene_is_logged_and_the_game_continues()
    {
        BeginGame();
        _cutsceneSystem.Next = Fail();
        GLOBAL.App.LoadArea(Lane);
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);

        AssertPlayerCanAct();
        Assert.Equal(Lane, GLOBAL.CurrentScene);
        Assert.Contains("no script", Assert.Single(_testStage.LoggedErrors).Text);
        _testStage.LoggedErrors.Clear();

        static IEnumerator Fail()
        {
            yield return GLOBAL.App.LoadPlace(Lane);
            throw new InvalidOperationException("no script");
        }
    }

    [Fact]
    public void Tutorial_may_wait_until_the_player_has_walked_through_a_door()
    {
        BeginGame();
        _cutsceneSystem.Next = Tutorial();
        GLOBAL.App.ToNextDay();
        _testStage.StepUntil(() => !GLOBAL.App.IsBusy);
        Assert.True(GLOBAL.App.IsInFlow && GLOBAL.App.LoadArea(Lane));
        Assert.False(GLOBAL.App.LoadArea(GLOBAL.MotherHouseScene)); // one door at a time
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);

        Assert.Equal(["player is in the lane"], _events);
        AssertPlayerCanAct();

        IEnumerator Tutorial()
        {
            yield return GLOBAL.App.GivePlayerControl(until: static () => GLOBAL.CurrentScene == Lane);
            _events.Add("player is in the lane");
        }
    }

    [Fact]
    public void Cutscene_started_during_another_flow_waits_for_its_turn()
    {
        BeginGame();
        GLOBAL.App.LoadArea(Lane);
        Coroutine first = GLOBAL.App.EnqueueFlow(Record("first")), second = GLOBAL.App.EnqueueFlow(Record("second"));
        _testStage.StepUntil(() => second.IsDone);
        Assert.Equal(["first", "second"], _events);
        Assert.True(first.IsDone);

        GLOBAL.App.ToMainMenu();
        Coroutine third = GLOBAL.App.EnqueueFlow(Record("third"));
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        Assert.Equal((2, true), (_events.Count, third.IsDone));

        IEnumerator Record(string name)
        {
            Assert.Equal(Lane, GLOBAL.CurrentScene);
            _events.Add(name);
            yield return Yields.HalfSecond;
        }
    }

    [Fact]
    public void Player_can_quit_during_a_tutorial_and_start_a_new_game()
    {
        BeginGame();
        _cutsceneSystem.Next = Tutorial();
        GLOBAL.App.ToNextDay();
        _testStage.StepUntil(() => !GLOBAL.App.IsBusy);
        GLOBAL.App.ToMainMenu();
        _testStage.StepUntil(() => _testStage.CanUse("newGame") && !GLOBAL.App.IsInFlow);

        Assert.Equal(["tidied up"], _events);
        BeginGame();
        AssertPlayerCanAct();

        IEnumerator Tutorial()
        {
            try
            {
                yield return GLOBAL.App.GivePlayerControl(until: static () => false);
            }
            finally
            {
                _events.Add("tidied up");
            }
        }
    }

    private void BeginGame()
    {
        GLOBAL.App.PlayNewGame("Ayu");
        _testStage.StepUntil(() => _testStage.CanUse("phone") && !GLOBAL.App.IsInFlow);
    }

    private static void RunAt(string time, Func<bool> flow)
    {
        SystemLocator.GameClock.Set(Time.Parse(time), Date.Now);
        Assert.True(flow());
    }

    private void AssertPlayerCanAct() => Assert.True(
        _testStage.CanUse("phone") && !GLOBAL.App.IsInFlow && SystemLocator.InputService.Enabled && SystemLocator.GameClock.IsRunning
        && GLOBAL.Player.Locomotion?.Speed == GLOBAL.DefaultWalkSpeed);

    private sealed class TestCutsceneSystem : IGameSystem, ICutsceneSystem
    {
        private IEnumerator? _current;

        public IEnumerator? Next { get; set; }
        public string Alias => "Storyteller";
        public bool IsPlaying { get; private set; }
        public IReadOnlyList<CutsceneGraph> PlayedThisRun => [];

        public IEnumerator Initialize()
        {
            yield break;
        }

        public bool PrepareNext()
        {
            (_current, Next) = (Next, null);
            return _current is not null;
        }

        public IEnumerator PlayQueued()
        {
            IsPlaying = true;
            try
            {
                yield return _current;
            }
            finally
            {
                IsPlaying = false;
            }
        }
    }
}
