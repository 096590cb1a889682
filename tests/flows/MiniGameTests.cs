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
    private static readonly SceneReference s_table = new("Game", static scene => scene.Add("Dice").Add(new Dice()));

    private readonly QuietStage _quiet = new();

    public MiniGameTests()
    {
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        GLOBAL.App.PlayNewGame("Ayu");
        _quiet.StepUntil(() => _quiet.Has("phone") && !GLOBAL.App.IsInFlow);
        Go("Warteg");
    }

    public void Dispose() => _quiet.EndWell();

    [Theory]
    [InlineData(false, "Warteg")]
    [InlineData(true, "Area 1")]
    public void Village_pauses_during_a_mini_game_and_then_takes_over_its_clock(bool closes, string place)
    {
        Vector2 standing = GLOBAL.Player.Position += new Vector2(1, 0);
        SystemLocator.GameClock.Set(Time.Parse("12:00"), Date.Now);
        Dice? dice = null;
        Assert.True(GLOBAL.App.LoadMiniGame<Dice>(s_table, game => (dice = game).Begin(closes ? GLOBAL.CurrentScene : null)));
        Assert.False(GLOBAL.App.LoadMiniGame<Dice>(s_table, static _ => Assert.Fail("The mini-game has started twice.")));
        _quiet.StepUntil(() => dice is not null);
        _quiet.Play(seconds: 5);
        Assert.True(Time.Now == Time.Parse("12:00") && !_quiet.Has("phone") && GLOBAL.Player.SceneObject is { IsActive: false });

        dice!.Quit();
        dice.Quit();
        _quiet.StepUntil(() => !GLOBAL.App.IsInFlow);

        Assert.Equal((1, $"so_Scene - {place}", "15:00"), (dice.TimesLeft, GLOBAL.CurrentScene.name, $"{Time.Now}"));
        Assert.True(_quiet.Has("phone") && SystemLocator.GameClock.IsRunning && SystemLocator.InputService.Enabled);
        if (!closes) Assert.Equal(standing, GLOBAL.Player.Position);
    }

    [Fact]
    public void Mini_game_that_cannot_start_is_logged_and_the_player_returns_home()
    {
        GLOBAL.App.LoadMiniGame<Dice>(new SceneReference("Empty", static _ => { }), static _ => { });
        _quiet.StepUntil(() => !GLOBAL.App.IsInFlow);

        Assert.Equal(GLOBAL.HomeScene, GLOBAL.CurrentScene);
        Assert.Contains("There is no Dice", Assert.Single(_quiet.Faults).Text);
        _quiet.Faults.Clear();
    }

    private void Go(string place)
    {
        GLOBAL.App.FastTravel(_quiet.Stage.Content.Get<SceneData>($"so_Scene - {place}"));
        _quiet.StepUntil(() => !GLOBAL.App.IsInFlow);
    }

    private sealed class Dice : MiniGameExecutor
    {
        public override TimeRunner TimeRunner { get; } = new(Time.Parse("15:00"), Date.Now, 1, 60);
        public int TimesLeft { get; private set; }

        public void Begin(SceneData? closed) => (place, returnToPlace) = (closed, closed is not null);
        protected override void OnQuit() => TimesLeft++;
    }
}
