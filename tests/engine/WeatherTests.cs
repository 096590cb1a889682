/*
 * Checks rain, particle bursts and lights by what they leave in the frame's draw lists. The
 * constructor puts a camera on the stage; each test then adds its components, lets time pass with
 * Step or Play, and counts quads or reads vertices, batches and the global light. The frame holds
 * the result of the latest step, so a change to a component has to be followed by a step before it
 * is checked.
 */
namespace engine.tests;

public sealed class WeatherTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly Camera _camera;

    public WeatherTests() => _camera = _testStage.Add("camera").Add(new Camera());

    private Frame Frame => _testStage.Stage.Frame;

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Rain_follows_the_camera_at_once()
    {
        _testStage.Add("sky").Add(new Rain());
        _testStage.Play(seconds: 1);

        // Moves the camera far away after the drops have spread, then allows a single step: drops
        // left at the old place would fall outside the margins below.
        _camera.Object.Position = new(500, 0, 0);
        _testStage.Step();

        // In pixels. Drops may be a little outside of the window.
        const float margin = 400;
        // The lower limit also keeps the loop below from passing without any vertices.
        Assert.InRange(Frame.AboveWorld.QuadCount, 200, 1000);
        foreach (Vertex corner in Frame.AboveWorld.Vertices)
        {
            Assert.InRange(corner.Position.X, -margin, Frame.Size.X + margin);
            Assert.InRange(corner.Position.Y, -margin, Frame.Size.Y + margin);
        }
    }

    [Fact]
    public void No_drop_is_left_a_second_after_the_rain_has_stopped()
    {
        Rain rain = _testStage.Add("sky").Add(new Rain());
        _testStage.Play(seconds: 1);
        Assert.NotEqual(0, Frame.AboveWorld.QuadCount);

        rain.Strength = 0;
        _testStage.Play(seconds: 1);

        Assert.Equal(0, Frame.AboveWorld.QuadCount);
    }

    [Fact]
    public void Burst_of_particles_flies_with_its_velocity_and_ends_after_its_lifetime()
    {
        const int heartCount = 5;
        var hearts = new Particles(_testStage.Stage.Pictures.Get("icons/heart")) { IsLit = false, LifeSeconds = 1, Velocity = new(0, 3) };
        _testStage.Add("couple").Add(hearts);
        // The checks come at 0.7 s, within the lifetime of 1 s, and at 1.2 s, after it.
        hearts.Burst(heartCount);
        _testStage.Play(seconds: 0.2f);
        float startY = Frame.AboveWorld.Vertices[0].Position.Y;

        _testStage.Play(seconds: 0.5f);
        Assert.Equal(heartCount, Frame.AboveWorld.QuadCount);
        Assert.True(Frame.AboveWorld.Vertices[0].Position.Y < startY, "The hearts should rise, and y points down in the window.");

        _testStage.Play(seconds: 0.5f);
        Assert.Equal(0, Frame.AboveWorld.QuadCount);
    }

    [Fact]
    public void Lamp_is_drawn_only_when_the_sky_is_dark()
    {
        _testStage.Add("lamp").Add(new RoundLight());
        _testStage.Step();
        Assert.Equal(0, Frame.Lights.QuadCount);

        // Without a global light there is full daylight, which is why the lamp was not drawn in
        // the step before.
        _testStage.Add("dusk").Add(new GlobalLight { Intensity = 0.5f });
        _testStage.Step();
        Assert.Contains(Frame.Lights.Batches.ToArray(), batch => batch.Blend == Blend.Normal);
    }

    [Fact]
    public void Global_lights_add_up_to_white_at_most()
    {
        _testStage.Step();
        Assert.Equal(Color.White, Frame.GlobalLight); // full daylight without any light

        // Colour times intensity: 0.8 * 0.5 = 0.4, and likewise 0.3 and 0.2.
        _testStage.Add("dusk").Add(new GlobalLight { Color = new(0.8f, 0.6f, 0.4f), Intensity = 0.5f });
        _testStage.Step();
        Assert.Equal(new Color(0.4f, 0.3f, 0.2f), Frame.GlobalLight);

        // The dusk light stays on the stage, so this one is added to it and the sum is capped at
        // white.
        _testStage.Add("lightning").Add(new GlobalLight { Intensity = 10 });
        _testStage.Step();
        Assert.Equal(Color.White, Frame.GlobalLight);
    }
}
