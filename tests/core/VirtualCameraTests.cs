using System.Numerics;
using engine.tests;

namespace core.tests;

public sealed class VirtualCameraTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    private Rect View => _testStage.Stage.World.View.Area;

    [Fact]
    public void Camera_jumps_to_the_player_character_in_a_new_place_and_stays_in_bounds()
    {
        SceneObject player = _testStage.Add("player");
        VirtualCamera camera = _testStage.Add("camera").Add(new VirtualCamera());
        camera.SetBound([new(0, 0), new(100, 0), new(100, 20), new(0, 20)]);
        ActivateAt(x: 50);
        Assert.Equal(50, View.Center.X, 0.05f);

        camera.ShutDown();
        player.Position = new Vector3(70, 10, 0);
        _testStage.Play(1);
        Assert.Equal(50, View.Center.X, 0.05f);

        ActivateAt(x: 1);
        Assert.Equal(0, View.X, 0.05f);

        void ActivateAt(float x)
        {
            player.Position = new Vector3(x, 10, 0);
            camera.Activated(player);
            _testStage.Step();
        }
    }
}
