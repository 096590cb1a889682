using System.Numerics;
using engine.tests;

namespace core.tests;

public sealed class VirtualCameraTests : IDisposable
{
    private readonly QuietStage _quiet = new();

    public void Dispose() => _quiet.EndWell();

    private Rect View => _quiet.Stage.World.View.Area;

    [Fact]
    public void Camera_jumps_to_the_player_character_in_a_new_place_and_stays_in_bounds()
    {
        SceneObject she = _quiet.Add("player");
        VirtualCamera camera = _quiet.Add("camera").Add(new VirtualCamera());
        camera.SetBound([new(0, 0), new(100, 0), new(100, 20), new(0, 20)]);
        Enter(x: 50);
        Assert.Equal(50, View.Middle.X, 0.05f);

        camera.ShutDown();
        she.Position = new Vector3(70, 10, 0);
        _quiet.Play(1);
        Assert.Equal(50, View.Middle.X, 0.05f);

        Enter(x: 1);
        Assert.Equal(0, View.X, 0.05f);

        void Enter(float x)
        {
            she.Position = new Vector3(x, 10, 0);
            camera.Activated(she);
            _quiet.Step();
        }
    }
}
