/*
 * Starts the whole program with TestCutsceneSystem as the storyteller, so that a test can hand
 * over a routine for the next arrival. A test usually begins a game, sets Next, starts an arrival
 * through GLOBAL.App and steps the stage until the flow has ended. The routines report to _events,
 * which the assertions read. Next has to be set before the arrival, because PrepareNext takes it
 * from there. During a tutorial the flow goes on while the player may act, so such tests wait for
 * BlocksPlayer first and for IsInFlow later.
 */
using System.Collections;
using actor;
using audio;
using core;
using cutscene;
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
        _testStage.StartProgram();
        EVENT.Create();
        // The systems are initialized by a routine, which advances only while the stage is
        // stepped. Without the wait below, tests would meet half-initialized systems.
        RoutineInstance systems = RoutineRunner.Run(SystemRegistry.Initialize([_cutsceneSystem, .. GameSystems.CreateAll()]), "systems");
        _testStage.StepUntil(() => systems.IsComplete);
    }

    /// <summary>Ways in which a player can arrive somewhere, so that a waiting cutscene plays.</summary>
    public enum Arrival { NewGame, Night, Door, Ride }

    /// <summary>
    /// Both places are looked up at each use, because a stored value could outlast the stage of the
    /// test that loaded it.
    /// </summary>
    private static SceneData Lane => Stage.Current.Content.Get<SceneData>("Area 1");
    private static SceneData FoodStall => Stage.Current.Content.Get<SceneData>("Warteg");

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData(Arrival.NewGame)]
    [InlineData(Arrival.Night)]
    [InlineData(Arrival.Door)]
    [InlineData(Arrival.Ride)]
    public void Cutscene_on_any_arrival_may_change_the_place(Arrival arrival)
    {
        // A new game is itself the arrival under test, so Arrive begins it after Next has been
        // set. In the other cases the game begins without a cutscene.
        if (arrival != Arrival.NewGame) BeginGame();
        _cutsceneSystem.Next = GoToFoodStall();

        Arrive(arrival);
        // The event alone is not enough, as the arrival still has to finish after the cutscene
        // before the player can act.
        _testStage.StepUntil(() => _events.Count > 0 && !GLOBAL.App.IsInFlow);

        Assert.Equal(["at the food stall"], _events);
        string expectedPlace = arrival == Arrival.NewGame ? "Rumah Ibu" : "Warteg"; // a new game begins at home
        Assert.Equal(Stage.Current.Content.Get<SceneData>(expectedPlace), GLOBAL.CurrentScene);
        AssertPlayerCanAct();

        IEnumerator GoToFoodStall()
        {
            // A cutscene changes the place with LoadPlace and waits for it within the running
            // flow. LoadArea, the way of the player, would be refused here.
            yield return GLOBAL.App.LoadPlace(FoodStall);
            _events.Add("at the food stall");
        }
    }

    [Theory]
    [InlineData(Arrival.Night, 7)] // the day begins at six
    [InlineData(Arrival.Door, 12)]
    [InlineData(Arrival.Ride, 12)]
    public void Player_may_skip_an_hour_during_a_tutorial_on_arrival(Arrival arrival, int expectedHour)
    {
        BeginGame();
        // From 11:00, one hour leads to 12 after a door or a ride. A night sets the clock to six
        // first, which gives 7.
        SystemLocator.GameClock.Set(Time.Parse("11:00"), Date.Now);
        _cutsceneSystem.Next = Tutorial();

        Arrive(arrival);
        _testStage.StepUntil(() => !GLOBAL.App.BlocksPlayer);
        // This is accepted although the tutorial is still running. When the hour is over,
        // onComplete adds the event that the tutorial waits for, and only then can the flow end.
        Assert.True(GLOBAL.App.ForwardTime(60, "Menunggu", onComplete: () => _events.Add("an hour later")));
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);

        Assert.Equal(expectedHour, Time.Now.hour);
        AssertPlayerCanAct();

        IEnumerator Tutorial()
        {
            yield return GLOBAL.App.GivePlayerControl(until: () => _events.Count > 0);
        }
    }

    [Fact]
    public void Cutscene_on_arrival_begins_with_the_music_of_the_new_place()
    {
        BeginGame();
        _cutsceneSystem.Next = CheckMusic();

        GLOBAL.App.LoadArea(Lane);
        _testStage.StepUntil(() => _events.Count > 0);

        Assert.Equal(["place music"], _events);

        IEnumerator CheckMusic()
        {
            // The music is checked in the first step of the routine, so it must have changed
            // before the cutscene began.
            _events.Add(SystemLocator.AudioSystem.IsSceneMusic ? "place music" : "other music");
            yield break;
        }
    }

    [Fact]
    public void Player_cannot_leave_during_a_cutscene()
    {
        BeginGame();
        _cutsceneSystem.Next = TryToLeave();

        GLOBAL.App.LoadArea(Lane);
        _testStage.StepUntil(() => _events.Count > 0);

        Assert.Equal(["refused"], _events);

        IEnumerator TryToLeave()
        {
            // LoadArea answers at once whether it accepts, so the refusal can be recorded without
            // waiting.
            _events.Add(GLOBAL.App.LoadArea(FoodStall) ? "left" : "refused");
            yield break;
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
        // Dispose checks the stage for errors, so the expected one has to be taken out first.
        _testStage.LoggedErrors.Clear();

        static IEnumerator Fail()
        {
            // The place is loaded first, so that the exception arises after a wait in the middle
            // of the flow and not at its start.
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
        _testStage.StepUntil(() => !GLOBAL.App.BlocksPlayer);
        // The door opens although a flow is running, because the tutorial has given control to the
        // player. Arriving in the lane then fulfils its condition.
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
    public void Queued_flows_run_one_after_another_when_the_current_one_has_ended()
    {
        BeginGame();
        GLOBAL.App.LoadArea(Lane);

        // Both flows are queued while the trip to the lane is still under way. Each notes the
        // current scene when it starts, so one that did not wait would be recorded as too early.
        Coroutine first = GLOBAL.App.EnqueueFlow(Record("first"));
        Coroutine second = GLOBAL.App.EnqueueFlow(Record("second"));
        _testStage.StepUntil(() => first.IsDone && second.IsDone);

        Assert.Equal(["first in the lane", "second in the lane"], _events);

        IEnumerator Record(string name)
        {
            _events.Add(GLOBAL.CurrentScene == Lane ? $"{name} in the lane" : $"{name} too early");
            yield return Yields.HalfSecond;
        }
    }

    [Fact]
    public void Queued_flow_is_cancelled_when_the_player_leaves_the_game()
    {
        BeginGame();
        GLOBAL.App.ToMainMenu();

        Coroutine queued = GLOBAL.App.EnqueueFlow(Fail());
        _testStage.StepUntil(() => _testStage.IsInMainMenu);

        // A cancelled flow counts as done although its routine has not run, so code that waits for
        // it does not hang.
        Assert.True(queued.IsDone);

        static IEnumerator Fail()
        {
            Assert.Fail("The flow has started in the main menu.");
            yield break;
        }
    }

    [Fact]
    public void Player_can_quit_during_a_tutorial_and_start_a_new_game()
    {
        BeginGame();
        _cutsceneSystem.Next = Tutorial();
        GLOBAL.App.ToNextDay();
        _testStage.StepUntil(() => !GLOBAL.App.BlocksPlayer);
        GLOBAL.App.ToMainMenu();
        _testStage.StepUntil(() => _testStage.IsInMainMenu && !GLOBAL.App.IsInFlow);

        Assert.Equal(["tidied up"], _events);
        BeginGame();
        AssertPlayerCanAct();

        IEnumerator Tutorial()
        {
            // The condition below is never met, so only quitting ends this routine. An iterator
            // that is merely dropped does not run its finally block; the event therefore shows
            // that the routine was disposed.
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
        // Being in the village is not enough, because the flow that began the game, with a waiting
        // cutscene if there is one, may still be running.
        _testStage.StepUntil(() => _testStage.IsInVillage && !GLOBAL.App.IsInFlow);
    }

    private void Arrive(Arrival arrival)
    {
        // A new game is played until its flow has ended, whereas the other arrivals are only
        // started, and the caller has to step the stage. The assertions make a refused arrival
        // fail here instead of in a later wait.
        switch (arrival)
        {
            case Arrival.NewGame: BeginGame(); break;
            case Arrival.Night: Assert.True(GLOBAL.App.ToNextDay()); break;
            case Arrival.Door: Assert.True(GLOBAL.App.LoadArea(Lane)); break;
            case Arrival.Ride: Assert.True(GLOBAL.App.FastTravel(Lane)); break;
        }
    }

    /// <summary>
    /// The speed is included so that a flow which leaves the player character slower or faster is
    /// noticed. Without a locomotion the comparison is false and the check fails.
    /// </summary>
    private void AssertPlayerCanAct() => Assert.True(
        _testStage.IsInVillage && !GLOBAL.App.IsInFlow && SystemLocator.InputService.Enabled && SystemLocator.GameClock.IsRunning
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

        /// <summary>
        /// Moves the routine from Next to _current, so it plays for one arrival only; the following
        /// ones get false until a test sets Next again. PlayQueued relies on this call, as it plays
        /// what _current holds.
        /// </summary>
        public bool PrepareNext()
        {
            _current = Next;
            Next = null;
            return _current is not null;
        }

        public IEnumerator PlayQueued()
        {
            IsPlaying = true;
            // The finally block resets IsPlaying even if the routine is stopped and disposed
            // halfway, as happens when the player quits.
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
