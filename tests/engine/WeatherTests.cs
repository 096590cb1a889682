namespace engine.tests;

public sealed class WeatherTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly Camera _camera;

    public WeatherTests() => _camera = _testStage.Add("camera").Add(new Camera());

    private Frame Frame => _testStage.Stage.Frame;

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Rain_falls_wherever_the_camera_looks_and_nowhere_else()
    {
        Rain rain = _testStage.Add("sky").Add(new Rain());
        _testStage.Play(seconds: 1);
        int drops = Frame.AboveWorld.Vertices.Length / 4;
        Assert.InRange(drops, 200, 1000);

        _camera.Object.Position = new(500, 0, 0);
        _testStage.Step();
        foreach (Vertex corner in Frame.AboveWorld.Vertices)
        {
            Assert.InRange(corner.Position.X, -400, Frame.Size.X + 400);
            Assert.InRange(corner.Position.Y, -400, Frame.Size.Y + 400);
        }

        rain.Strength = 0;
        _testStage.Play(seconds: 1);
        Assert.Equal(0, Frame.AboveWorld.Vertices.Length);
    }

    [Fact]
    public void A_puff_of_hearts_flies_up_and_ends()
    {
        var hearts = new Particles(_testStage.Stage.Pictures.Get("icons/heart")) { IsLit = false, LifeSeconds = 1, Velocity = new(0, 3) };
        _testStage.Add("couple").Add(hearts);
        hearts.Burst(5);
        _testStage.Play(seconds: 0.2f);
        float before = Frame.AboveWorld.Vertices[0].Position.Y;
        _testStage.Play(seconds: 0.5f);

        Assert.Equal(5 * 4, Frame.AboveWorld.Vertices.Length);
        Assert.True(Frame.AboveWorld.Vertices[0].Position.Y < before);
        _testStage.Play(seconds: 0.5f);
        Assert.Equal(0, Frame.AboveWorld.Vertices.Length);
    }

    [Fact]
    public void Global_lights_add_up_to_white_at_most_and_lamps_show_only_in_the_dark()
    {
        _testStage.Add("lamp").Add(new RoundLight());
        _testStage.Step();
        Assert.Equal(Color.White, Frame.GlobalLight);
        Assert.Equal(0, Frame.Lights.Vertices.Length);

        _testStage.Add("dusk").Add(new GlobalLight { Color = new(0.8f, 0.6f, 0.4f), Intensity = 0.5f });
        _testStage.Step();
        Assert.Equal(new Color(0.4f, 0.3f, 0.2f), Frame.GlobalLight);
        Assert.Contains(Frame.Lights.Batches.ToArray(), batch => batch.Blend == Blend.Normal);

        _testStage.Add("lightning").Add(new GlobalLight { Intensity = 10 });
        _testStage.Step();
        Assert.Equal(Color.White, Frame.GlobalLight);
    }
}
