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
public sealed class StoryTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Storyteller _storyteller = new();
    private readonly List<string> _told = [];

    public StoryTests()
    {
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        EVENT.Create();
        RoutineInstance systems = RoutineRunner.Run(SystemRegistry.Initialize([_storyteller, .. GameSystems.CreateAll()]), "systems");
        _quiet.StepUntil(() => systems.IsComplete);
    }

    private static SceneData Lane => Stage.Current.Content.Get<SceneData>("so_Scene - Area 1");

    public void Dispose() => _quiet.EndWell();

    [Theory]
    [InlineData("new game", "07:00")]
    [InlineData("night", "07:00")]
    [InlineData("door", "12:00")]
    [InlineData("ride", "12:00")]
    public void Cutscene_on_any_arrival_may_advance_the_clock_and_change_the_place(string arrival, string time)
    {
        bool hasItsMusic = false;
        if (arrival != "new game") BeginGame();
        _storyteller.Next = Story();
        switch (arrival)
        {
            case "new game": BeginGame(); break;
            case "night": GLOBAL.App.ToNextDay(); break;
            case "door": At("11:00", () => GLOBAL.App.LoadArea(Lane)); break;
            default: At("11:00", () => GLOBAL.App.FastTravel(Lane)); break;
        }
        _quiet.StepUntil(() => _told.Count == 3 && !GLOBAL.App.IsInFlow);

        Assert.Equal(["an hour later", "Warteg", "an end"], _told);
        Assert.True(hasItsMusic);
        AssertPlayerCanAct();
        if (arrival != "new game") Assert.StartsWith(time[..2], $"{Time.Now}");

        IEnumerator Story()
        {
            hasItsMusic = SystemLocator.AudioSystem.Theme.Sound == GLOBAL.SoundLibrary.MusicNow; // not that of the last place
            yield return GLOBAL.App.Within(static () => GLOBAL.App.ForwardTime(60, "Menunggu"));
            Assert.False(GLOBAL.App.LoadArea(Lane)); // the player can't leave meanwhile
            _told.Add("an hour later");
            yield return GLOBAL.App.Within(() => GLOBAL.App.LoadArea(_quiet.Stage.Content.Get<SceneData>("so_Scene - Warteg")));
            _told.Add(GLOBAL.CurrentScene.name[^6..]);
            yield return null;
            _told.Add("an end");
        }
    }

    [Fact]
    public void Failed_cutscene_is_logged_and_the_game_continues()
    {
        BeginGame();
        _storyteller.Next = Fail();
        GLOBAL.App.LoadArea(Lane);
        _quiet.StepUntil(() => !GLOBAL.App.IsInFlow);

        AssertPlayerCanAct();
        Assert.Equal(Lane, GLOBAL.CurrentScene);
        Assert.Contains("no script", Assert.Single(_quiet.Faults).Text);
        _quiet.Faults.Clear();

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
        _storyteller.Next = Tutorial();
        GLOBAL.App.ToNextDay();
        _quiet.StepUntil(() => !GLOBAL.App.IsBusy);
        Assert.True(GLOBAL.App.IsInFlow && GLOBAL.App.LoadArea(Lane));
        Assert.False(GLOBAL.App.LoadArea(GLOBAL.MotherHouseScene)); // one door at a time
        _quiet.StepUntil(() => !GLOBAL.App.IsInFlow);

        Assert.Equal(["player is in the lane"], _told);
        AssertPlayerCanAct();

        IEnumerator Tutorial()
        {
            yield return GLOBAL.App.LetHerPlay(until: static () => GLOBAL.CurrentScene == Lane);
            _told.Add("player is in the lane");
        }
    }

    [Fact]
    public void Cutscene_started_during_another_flow_waits_for_its_turn()
    {
        BeginGame();
        GLOBAL.App.LoadArea(Lane);
        Coroutine first = GLOBAL.App.PlayInTurn(Say("first")), second = GLOBAL.App.PlayInTurn(Say("second"));
        _quiet.StepUntil(() => second.IsDone);
        Assert.Equal(["first", "second"], _told);
        Assert.True(first.IsDone);

        GLOBAL.App.ToMainMenu();
        Coroutine third = GLOBAL.App.PlayInTurn(Say("third"));
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        Assert.Equal((2, true), (_told.Count, third.IsDone));

        IEnumerator Say(string what)
        {
            Assert.Equal(Lane, GLOBAL.CurrentScene);
            _told.Add(what);
            yield return Yields.HalfSecond;
        }
    }

    [Fact]
    public void Player_can_quit_during_a_tutorial_and_start_a_new_game()
    {
        BeginGame();
        _storyteller.Next = Tutorial();
        GLOBAL.App.ToNextDay();
        _quiet.StepUntil(() => !GLOBAL.App.IsBusy);
        GLOBAL.App.ToMainMenu();
        _quiet.StepUntil(() => _quiet.Has("newGame") && !GLOBAL.App.IsInFlow);

        Assert.Equal(["tidied up"], _told);
        BeginGame();
        AssertPlayerCanAct();

        IEnumerator Tutorial()
        {
            try
            {
                yield return GLOBAL.App.LetHerPlay(until: static () => false);
            }
            finally
            {
                _told.Add("tidied up");
            }
        }
    }

    private void BeginGame()
    {
        GLOBAL.App.PlayNewGame("Ayu");
        _quiet.StepUntil(() => _quiet.Has("phone") && !GLOBAL.App.IsInFlow);
    }

    private static void At(string time, Func<bool> go)
    {
        SystemLocator.GameClock.Set(Time.Parse(time), Date.Now);
        Assert.True(go());
    }

    private void AssertPlayerCanAct() => Assert.True(
        _quiet.Has("phone") && !GLOBAL.App.IsInFlow && SystemLocator.InputService.Enabled && SystemLocator.GameClock.IsRunning
        && GLOBAL.Player.Locomotion?.Speed == GLOBAL.DefaultWalkSpeed);

    private sealed class Storyteller : IGameSystem, ICutsceneSystem
    {
        private IEnumerator? _chosen;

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
            (_chosen, Next) = (Next, null);
            return _chosen is not null;
        }

        public IEnumerator PlayQueued()
        {
            IsPlaying = true;
            try
            {
                yield return _chosen;
            }
            finally
            {
                IsPlaying = false;
            }
        }
    }
}
