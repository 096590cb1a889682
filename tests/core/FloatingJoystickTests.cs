using System.Numerics;
using engine.tests;

namespace core.tests;

public sealed class FloatingJoystickTests : IDisposable
{
    private static readonly Vector2 Center = new(600, 400);

    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    /// <summary>Each push starts in the center of the ring. Its coordinates are percentages of the radius: to the right, and up.</summary>
    [Theory]
    [InlineData("30, 0", "0.3, 0")]
    [InlineData("15, 0", "0, 0")]                                               // within the dead zone
    [InlineData("0, 150", "0, 1")]
    [InlineData("0, 150", "0, 1", -0.5f)]                                       // the knob follows half the way
    [InlineData("0, 80", "0, 0", 1, AxisOptions.Horizontal)]
    [InlineData("60, 80", "0, 0.8", 1, AxisOptions.Vertical)]
    [InlineData("30, 80", "0.3, 1", 1, AxisOptions.Both, false, true)]
    [InlineData("40, 69", "1, 0.69", 1, AxisOptions.Both, true)]                // 30 degrees from straight up
    [InlineData("27, 75", "0, 0.75", 1, AxisOptions.Both, true)]                // 20 degrees
    [InlineData("-60, 10", "-1, 0", 1, AxisOptions.Both, true, true)]
    [InlineData("-30, 90", "-1, 0", 1, AxisOptions.Horizontal, true, true)]
    public void Joystick_direction_follows_the_push_within_its_settings(
        string push, string direction, float range = 1, AxisOptions axes = AxisOptions.Both, bool snapX = false, bool snapY = false)
    {
        var stick = new FloatingJoystick(_testStage.Stage.Pictures)
        {
            DeadZone = -0.2f, // same as 0.2
            HandleRange = range,
            AxisOptions = axes,
            SnapX = snapX,
            SnapY = snapY,
        };
        _testStage.Add("screen").Add(new Canvas { Children = [stick] });
        _testStage.Step();
        Assert.False(stick.IsVisible);

        stick.Push(Center);
        stick.Push(Center + ParseVector(push) * new Vector2(1, -1) * FloatingJoystick.Radius / 100);

        Assert.Equal(ParseVector(direction), stick.Direction, static (one, other) => Vector2.Distance(one, other) < 0.01f);
        if (push == "0, 150") Assert.Equal(-MathF.Abs(range) * FloatingJoystick.Radius, stick.Children[1].Shift.Y, tolerance: 0.1f);
        stick.ForceReset();
        Assert.Equal((false, Vector2.Zero), (stick.IsVisible, stick.Direction));
    }

    private static Vector2 ParseVector(string point)
    {
        float[] parts = [.. point.Split(", ").Select(float.Parse)];
        return new Vector2(parts[0], parts[1]);
    }
}
