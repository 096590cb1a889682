/*
 * Pushes a joystick on a test stage and checks its direction, its handle and its visibility.
 * Pushes and directions are fractions of the radius with up as positive, whereas positions on the
 * screen and the shift of the handle grow downwards. The Push helper converts between the two, and
 * AssertDirection compares with a small tolerance.
 */
using System.Numerics;

namespace core.tests;

public sealed class FloatingJoystickTests : IDisposable
{
    private static readonly Vector2 s_center = new(600, 400);

    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    /// <summary>
    /// No push here is longer than the radius, so none is shortened. The last one lies exactly on
    /// the ring: 0.36 + 0.64 = 1.
    /// </summary>
    [Theory]
    [InlineData(0.3f, 0)]
    [InlineData(0, -0.8f)]
    [InlineData(0.6f, 0.8f)]
    public void Direction_is_the_push_as_a_fraction_of_the_radius(float right, float up)
    {
        FloatingJoystick joystick = Push(new Vector2(right, up), new FloatingJoystick(_testStage.Stage.Pictures));

        AssertDirection(new Vector2(right, up), joystick);
    }

    /// <summary>
    /// A push of 0.15 lies inside a zone of 0.2, so the direction is zero rather than (0.15, 0).
    /// </summary>
    [Fact]
    public void Push_within_the_dead_zone_is_ignored()
    {
        // The sign of the dead zone doesn't matter.
        FloatingJoystick joystick = Push(new Vector2(0.15f, 0), new FloatingJoystick(_testStage.Stage.Pictures) { DeadZone = -0.2f });

        AssertDirection(Vector2.Zero, joystick);
    }

    [Fact]
    public void Push_beyond_the_ring_counts_as_a_full_one()
    {
        FloatingJoystick joystick = Push(new Vector2(0, 1.5f), new FloatingJoystick(_testStage.Stage.Pictures));

        AssertDirection(Vector2.UnitY, joystick);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-0.5f)] // the handle follows half the way; the sign doesn't matter
    public void Handle_follows_the_push_within_its_range(float range)
    {
        FloatingJoystick joystick = Push(Vector2.UnitY, new FloatingJoystick(_testStage.Stage.Pictures) { HandleRange = range });

        Element handle = joystick.Find("handle")!;
        // The shift is negative because the push goes up. With a range of -0.5, a full push moves
        // the handle by half the radius.
        Assert.Equal(-MathF.Abs(range) * FloatingJoystick.Radius, handle.Shift.Y, tolerance: 0.1f);
    }

    /// <summary>
    /// The remaining axis keeps its value and is not stretched to full length: 0.6 stays 0.6.
    /// </summary>
    [Theory]
    [InlineData(AxisOptions.Horizontal, 0.6f, 0)]
    [InlineData(AxisOptions.Vertical, 0, 0.8f)]
    public void Joystick_for_one_axis_ignores_the_other(AxisOptions axis, float directionX, float directionY)
    {
        FloatingJoystick joystick = Push(new Vector2(0.6f, 0.8f), new FloatingJoystick(_testStage.Stage.Pictures) { AxisOptions = axis });

        AssertDirection(new Vector2(directionX, directionY), joystick);
    }

    /// <summary>
    /// The angle decides, not the length: x becomes 0 at 20 degrees from vertical and 1 at 30, so
    /// the limit lies between them. Y stays as pushed, since only SnapX is set.
    /// </summary>
    [Theory]
    [InlineData(0.4f, 0.69f, 1)]    // 30 degrees from straight up
    [InlineData(0.27f, 0.75f, 0)]   // 20 degrees
    [InlineData(-0.6f, 0.1f, -1)]
    public void Snapped_axis_is_0_or_1_in_either_direction(float right, float up, float expectedX)
    {
        FloatingJoystick joystick = Push(new Vector2(right, up), new FloatingJoystick(_testStage.Stage.Pictures) { SnapX = true });

        AssertDirection(new Vector2(expectedX, up), joystick);
    }

    [Fact]
    public void Axes_snap_independently()
    {
        FloatingJoystick joystick = Push(new Vector2(0.3f, 0.8f), new FloatingJoystick(_testStage.Stage.Pictures) { SnapY = true });

        // X keeps its 0.3 beside the snapped 1, so a snapped direction may be slightly longer than
        // 1 and is not shortened again.
        AssertDirection(new Vector2(0.3f, 1), joystick);
    }

    [Fact]
    public void Joystick_is_visible_only_during_a_push()
    {
        var joystick = new FloatingJoystick(_testStage.Stage.Pictures);
        Assert.False(joystick.IsVisible);

        Push(Vector2.UnitX, joystick);
        Assert.True(joystick.IsVisible);

        joystick.ForceReset();
        Assert.False(joystick.IsVisible);
        // The reset has to clear the direction too, or the last push would go on after the ring
        // has vanished.
        AssertDirection(Vector2.Zero, joystick);
    }

    /// <summary>Pushes the joystick from the center of its ring.</summary>
    /// <param name="push">Distance to the right and up, as fractions of the radius.</param>
    /// <param name="joystick">The joystick, which must be new.</param>
    private FloatingJoystick Push(Vector2 push, FloatingJoystick joystick)
    {
        _testStage.Add("screen").Add(new Canvas { Children = [joystick] });
        _testStage.Step();
        // The first push sets the center of the ring, and the second is measured from there. Y is
        // negated for the screen: up by 0.8 becomes -0.8 times the radius.
        joystick.Push(s_center);
        joystick.Push(s_center + new Vector2(push.X, -push.Y) * FloatingJoystick.Radius);
        return joystick;
    }

    /// <summary>
    /// Allows a distance of 0.01, because scaling by the radius and back rounds the floats.
    /// </summary>
    private static void AssertDirection(Vector2 expected, FloatingJoystick joystick) =>
        Assert.InRange(Vector2.Distance(expected, joystick.Direction), 0, 0.01f);
}
