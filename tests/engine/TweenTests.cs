namespace engine.tests;

public sealed class TweenTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private float _value = -1;

    public void Dispose() => _testStage.Dispose();

    [Theory]
    [InlineData(0.5f, -1)]    // still waiting
    [InlineData(1.5f, 5)]
    [InlineData(2.5f, 5)]     // half way back
    [InlineData(9f, 10)]      // three runs: there, back, there
    public void Tween_waits_runs_and_swings(float seconds, float expected)
    {
        _testStage.Stage.Tweens.Run(0, 10, seconds: 1, value => _value = value).After(1).Loop(3, alternate: true);

        _testStage.Step(seconds);

        Assert.Equal(expected, _value, 0.001f);
    }

    [Fact]
    public void Tween_can_be_stopped_by_its_id()
    {
        bool ended = false;
        _testStage.Stage.Tweens.Run(0, 10, seconds: 1, value => _value = value).Named("glow").Then(() => ended = true);
        _testStage.Step(0.5f);

        _testStage.Stage.Tweens.Stop("glow");
        _testStage.Step(1);

        Assert.Equal(5, _value);
        Assert.False(ended);
    }
}
