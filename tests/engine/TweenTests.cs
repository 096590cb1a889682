/*
 * Checks that tweens keep to their delay, end at their target and can be stopped by id, by
 * stepping a stage and reading what the tween has written to _value.
 */
namespace engine.tests;

public sealed class TweenTests : IDisposable
{
    private const float NotStarted = -1;

    private readonly TestStage _testStage = new();
    private float _value = NotStarted;

    public void Dispose() => _testStage.Dispose();

    [Theory]
    [InlineData(0.5f, NotStarted)]
    [InlineData(1.25f, 2.5f)]
    [InlineData(9, 10)]
    public void Tween_starts_after_its_delay_and_ends_at_its_target(float seconds, float expected)
    {
        _testStage.Stage.Tweens.Run(0, 10, seconds: 1, value => _value = value).After(delaySeconds: 1);

        // After 1.25 s, 0.25 s of the one-second run have passed, hence 2.5; after 9 s the value
        // rests at 10.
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
        // Long enough for the tween to end if it still ran.
        _testStage.Step(1);

        Assert.Equal(5, _value);
        Assert.False(ended);
    }
}
