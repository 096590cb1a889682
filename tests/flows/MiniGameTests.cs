using System.Numerics;
using actor;
using core;
using engine.tests;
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
        Booting.Start(_testStage.Stage);
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        GLOBAL.App.PlayNewGame("Ayu");
        _testStage.StepUntil(() => _testStage.CanUse("phone") && !GLOBAL.App.IsInFlow);
        GoTo("Warteg");
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData(false, "Warteg")]
    [InlineData(true, "Area 1")]
    public void Village_pauses_during_a_mini_game_and_then_takes_over_its_clock(bool placeCloses, string place)
    {
        Vector2 position = GLOBAL.Player.Position += new Vector2(1, 0);
        SystemLocator.GameClock.Set(Time.Parse("12:00"), Date.Now);
        Dice? dice = null;
        Assert.True(GLOBAL.App.LoadMiniGame<Dice>(s_diceScene, game => (dice = game).Begin(placeCloses ? GLOBAL.CurrentScene : null)));
        Assert.False(GLOBAL.App.LoadMiniGame<Dice>(s_diceScene, static _ => Assert.Fail("The mini-game has started twice.")));
        _testStage.StepUntil(() => dice is not null);
        _testStage.Play(seconds: 5);
        Assert.True(Time.Now == Time.Parse("12:00") && !_testStage.CanUse("phone") && GLOBAL.Player.SceneObject is { IsActive: false });

        dice!.Quit();
        dice.Quit();
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);

        Assert.Equal((1, $"so_Scene - {place}", "15:00"), (dice.QuitCount, GLOBAL.CurrentScene.name, $"{Time.Now}"));
        Assert.True(_testStage.CanUse("phone") && SystemLocator.GameClock.IsRunning && SystemLocator.InputService.Enabled);
        if (!placeCloses) Assert.Equal(position, GLOBAL.Player.Position);
    }

    [Fact]
    public void Mini_game_that_cannot_start_is_logged_and_the_player_returns_home()
    {
        GLOBAL.App.LoadMiniGame<Dice>(new SceneReference("Empty", static _ => { }), static _ => { });
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);

        Assert.Equal(GLOBAL.HomeScene, GLOBAL.CurrentScene);
        Assert.Contains("There is no Dice", Assert.Single(_testStage.LoggedErrors).Text);
        _testStage.LoggedErrors.Clear();
    }

    private void GoTo(string place)
    {
        GLOBAL.App.FastTravel(_testStage.Stage.Content.Get<SceneData>($"so_Scene - {place}"));
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);
    }

    private sealed class Dice : MiniGameExecutor
    {
        public override TimeRunner TimeRunner { get; } = new(Time.Parse("15:00"), Date.Now, 1, 60);
        public int QuitCount { get; private set; }

        public void Begin(SceneData? closedPlace) => (place, returnToPlace) = (closedPlace, closedPlace is not null);
        protected override void OnQuit() => QuitCount++;
    }
}
