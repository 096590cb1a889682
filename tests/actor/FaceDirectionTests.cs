/*
 * Checks the direction helpers shared by implementers of ILocomotion. FaceToward is called on a
 * stub that does not declare it, so the shared code runs, with the stub supplying just stored
 * values and empty methods. Opposite is checked in both directions.
 */
using System.Numerics;
using actor;

namespace pawn.tests;

public sealed class FaceDirectionTests
{
    [Theory]
    [InlineData(5, FaceDirection.Right)]
    [InlineData(-5, FaceDirection.Left)]
    [InlineData(0, FaceDirection.Left)]    // right above: the direction stays
    public void FaceToward_turns_left_or_right_to_the_target(float x, FaceDirection expected)
    {
        // Position keeps its default (0, 0), so x is also the horizontal offset to the target. The
        // height of 9 must not affect the result.
        var testLocomotion = new TestLocomotion { FaceDirection = FaceDirection.Left };

        testLocomotion.FaceToward(new Vector2(x, 9));

        Assert.Equal(expected, testLocomotion.FaceDirection);
    }

    [Fact]
    public void Left_and_right_are_opposites()
    {
        Assert.Equal(FaceDirection.Right, FaceDirection.Left.Opposite());
        Assert.Equal(FaceDirection.Left, FaceDirection.Right.Opposite());
    }

    private sealed class TestLocomotion : ILocomotion
    {
        public Vector2 Position { get; set; }
        public FaceDirection FaceDirection { get; set; }
        public Vector2 Velocity => Vector2.Zero;
        public bool IsWalkingPath => false;
        public float Speed { get; set; }

        public void Freeze() { }
        public void Unfreeze() { }
        public void Stop() { }
        public void MoveTo(Vector2 target, bool canInterrupted, Action? onReachDestination, Action? onInterrupted) { }
        public void Move(Vector2 direction) { }
    }
}
