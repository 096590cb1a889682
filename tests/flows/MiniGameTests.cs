/*
 * Drives the program through a test stage and checks how a mini-game takes over from the village
 * and hands back to it. The constructor starts the program, begins a new game and travels to the
 * Warteg, so a test begins there with no flow running. StartDice then loads a scene holding a bare
 * Dice game, and QuitAndWait ends that game and waits for the flow to finish. App, player and
 * clock are global, so a test has to wait for the flow to end before it looks at the place or time
 * it returned to.
 */
using System.Numerics;
using actor;
using core;
using environment;
using time;

namespace flows.tests;

/// <summary>Mini-games replace the scene of the village, and lead back to the same point or to the street.</summary>
public sealed class MiniGameTests : IDisposable
{
    private static readonly SceneReference s_diceScene = new("Game", static scene => scene.Add("Dice").Add(new Dice()));

    private readonly TestStage _testStage = new();

    public MiniGameTests()
    {
        _testStage.StartProgram();
        GLOBAL.App.PlayNewGame("Ayu");
        _testStage.StepUntil(() => _testStage.IsInVillage && !GLOBAL.App.IsInFlow);
        GoTo("Warteg");
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Village_is_paused_and_hidden_during_a_mini_game()
    {
        SystemLocator.GameClock.Set(Time.Parse("12:00"), Date.Now);
        StartDice();
        _testStage.Play(seconds: 5);

        Assert.Equal("12:00", $"{Time.Now}");
        Assert.False(_testStage.IsInVillage);
        Assert.False(GLOBAL.Player.SceneObject!.IsActive);
    }

    [Fact]
    public void Village_continues_at_the_same_point_and_at_the_time_of_the_mini_game()
    {
        // The assignment yields the shifted position. One step away from the arrival point, a
        // return to the spawn position would not pass as a return to the same point.
        Vector2 position = GLOBAL.Player.Position += new Vector2(1, 0);
        QuitAndWait(StartDice());

        Assert.Equal("Warteg", GLOBAL.CurrentScene.ShortName);
        Assert.Equal(position, GLOBAL.Player.Position);
        Assert.Equal(Dice.EndTime, $"{Time.Now}");
        Assert.True(_testStage.IsInVillage && SystemLocator.GameClock.IsRunning && SystemLocator.InputService.Enabled);
    }

    [Fact]
    public void Player_character_is_in_the_street_if_the_place_has_closed_meanwhile()
    {
        Dice dice = StartDice();
        dice.ClosePlace(GLOBAL.CurrentScene);
        QuitAndWait(dice);

        Assert.Equal("Area 1", GLOBAL.CurrentScene.ShortName);
        Assert.True(_testStage.IsInVillage && SystemLocator.GameClock.IsRunning && SystemLocator.InputService.Enabled);
    }

    [Fact]
    public void Second_mini_game_is_refused_while_one_is_running()
    {
        StartDice();

        Assert.False(GLOBAL.App.LoadMiniGame<Dice>(s_diceScene, static _ => Assert.Fail("The mini-game has started twice.")));
    }

    [Fact]
    public void Mini_game_ends_only_once()
    {
        Dice dice = StartDice();
        // No waiting here, so the second Quit arrives before the test has let the first one
        // finish.
        dice.Quit();
        QuitAndWait(dice);

        Assert.Equal(1, dice.QuitCount);
    }

    [Fact]
    public void Mini_game_that_cannot_start_is_logged_and_the_player_returns_home()
    {
        // The scene builder adds nothing, so the load finds no Dice. The flow must still end, at
        // home and not in the Warteg where it began.
        GLOBAL.App.LoadMiniGame<Dice>(new SceneReference("Empty", static _ => { }), static _ => { });
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);

        Assert.Equal(GLOBAL.HomeScene, GLOBAL.CurrentScene);
        Assert.Contains("There is no Dice", Assert.Single(_testStage.LoggedErrors).Text);
        // The expected error is taken out, as Dispose checks for errors left in the log.
        _testStage.LoggedErrors.Clear();
    }

    private Dice StartDice()
    {
        Dice? dice = null;
        Assert.True(GLOBAL.App.LoadMiniGame<Dice>(s_diceScene, game => dice = game));
        // The load only begins in the call above. The callback hands over the game later, and the
        // screen may still be dark then, so both conditions are awaited.
        _testStage.StepUntil(() => dice is not null && !SystemLocator.SceneLoader.IsDark);
        return dice!;
    }

    private void QuitAndWait(Dice dice)
    {
        dice.Quit();
        _testStage.StepUntil(static () => !GLOBAL.App.IsInFlow);
    }

    private void GoTo(string place)
    {
        GLOBAL.App.FastTravel(_testStage.Stage.Content.Get<SceneData>(place));
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);
    }

    private sealed class Dice : MiniGameExecutor
    {
        /// <summary>Time at which the village continues. The clock of this mini-game never starts.</summary>
        public const string EndTime = "15:00";

        /// <summary>
        /// The village takes over this time on return. As it stands still at 15:00, the expected
        /// time is exact however long a test plays.
        /// </summary>
        public override TimeRunner TimeRunner { get; } =
            new(Time.Parse(EndTime), Date.Now, secondsPerStep: 1, minutesPerStep: 60);

        public int QuitCount { get; private set; }

        /// <summary>
        /// Sets two inherited fields, and has to be called before Quit so that the return takes
        /// them into account.
        /// </summary>
        public void ClosePlace(SceneData closedPlace)
        {
            place = closedPlace;
            returnToPlace = true;
        }

        protected override void OnQuit() => QuitCount++;
    }
}
