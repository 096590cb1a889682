/*
 * Checks that the camera jumps to its target when activated, stays within its bounds and stops
 * following once shut down. The constructor sets up a player and a camera with bounds of 100 by
 * 20; ActivateAt places the player, and the tests read the resulting view of the stage.
 */
using System.Numerics;

namespace core.tests;

public sealed class VirtualCameraTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly SceneObject _player;
    private readonly VirtualCamera _camera;

    public VirtualCameraTests()
    {
        _player = _testStage.Add("player");
        _camera = _testStage.Add("camera").Add(new VirtualCamera());
        _camera.SetBound([new(0, 0), new(100, 0), new(100, 20), new(0, 20)]);
    }

    private Rect View => _testStage.Stage.World.View.Area;

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Activated_camera_jumps_to_its_target()
    {
        ActivateAt(x: 50);

        Assert.Equal(50, View.Center.X, tolerance: 0.05f);
    }

    [Fact]
    public void Camera_stays_within_the_bounds_of_the_place()
    {
        // Centred on 1, the view would reach past the left edge, so it has to stop at 0.
        ActivateAt(x: 1);

        Assert.Equal(0, View.X, tolerance: 0.05f);
    }

    [Fact]
    public void Camera_that_is_shut_down_does_not_follow_its_target()
    {
        ActivateAt(x: 40);
        _player.Position = new Vector3(50, 10, 0);
        _testStage.Play(seconds: 5);
        // Following takes time and needn't end exactly at 50, so the position reached serves as
        // reference.
        float lastX = View.Center.X;
        Assert.NotEqual(40, lastX, tolerance: 1f); // the active camera follows

        _camera.ShutDown();
        _player.Position = new Vector3(70, 10, 0);
        _testStage.Play(seconds: 1);
        Assert.Equal(lastX, View.Center.X, tolerance: 0.05f);
    }

    private void ActivateAt(float x)
    {
        _player.Position = new Vector3(x, 10, 0);
        _camera.Activated(_player);
        _testStage.Step();
    }
}
