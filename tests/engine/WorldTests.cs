using System.Numerics;

namespace engine.tests;

public sealed class WorldTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly List<string> _touched = [];

    // 50 pixels a unit; the view is 32 wide and 16 high.
    public WorldTests() => _quiet.Stage.Frame.Size = new(1600, 800);

    public void Dispose() => _quiet.Dispose();

    [Fact]
    public void Objects_lower_on_the_screen_are_in_front_within_their_layer()
    {
        AddThing("lamp post", 9).Layer = Layer.Front;
        AddThing("table", 3);
        AddThing("teapot", 3).Lift = 1;
        Sprite walker = AddThing("walker", 2);
        AddThing("rug", 1).Layer = Layer.Ground;
        Sprite floor = AddThing("floor", 0);
        (floor.Layer, floor.Order) = (Layer.Ground, -1);
        Press();
        Assert.Equal(["lamp post", "walker", "teapot", "table", "rug", "floor"], _touched);

        _touched.Clear();
        walker.Object.Position = new(0, 4, 0);
        Press();
        Assert.Equal(["lamp post", "teapot", "table", "walker", "rug", "floor"], _touched);
    }

    [Fact]
    public void Speech_bubble_is_touched_before_the_counter_in_front_of_it()
    {
        AddThing("bubble", 5).IsLit = false;
        AddThing("counter", 3);
        Press();
        Assert.Equal(["bubble", "counter"], _touched);
    }

    [Fact]
    public void Touch_on_the_figure_of_a_child_object_reaches_the_parent()
    {
        SceneObject villager = _quiet.Add("villager");
        villager.Add(new TouchRecorder(_touched));
        villager.AddChild("figure").Add(new Figure { TouchShape = new Shape.Box(2, 4, Middle: new(0, 2)) });
        Press();
        Assert.Equal(["villager"], _touched);
    }

    [Theory]
    [InlineData(0, -1, true)]
    [InlineData(6, -1, true)]
    [InlineData(-5, -1, false)]
    [InlineData(0, -4, false)]
    [InlineData(0, 1, false)] // behind the house, towards the sun
    public void Person_in_the_shade_of_a_house_is_drawn_darker(float x, float y, bool isInTheShade)
    {
        _quiet.Add("house").Add(new Sprite { Picture = _quiet.Stage.Pictures.Get("places/outdoor/house") });
        _quiet.Add("sun").Add(new Sun { Fall = new Vector2(1, -0.4f), Shade = Color.Black.Fade(0.4f) });
        SceneObject person = _quiet.Add("person");
        person.Position = new Vector3(x, y, 0);
        person.Add(new Figure { Limbs = { new Limb(_quiet.Stage.Pictures.Get("icons/heart")) } });
        _quiet.Step();

        Assert.Equal(isInTheShade, _quiet.Stage.Frame.World.Vertices.ToArray().Any(corner => corner.Color != uint.MaxValue));
    }

    [Fact]
    public void World_is_blurred_while_a_screen_covers_it()
    {
        Canvas panel = _quiet.Add("panel").Add(new Canvas { Children = [new Backdrop(Color.White)] });
        _quiet.Play(seconds: 0.5f);
        Assert.Equal(1, _quiet.Stage.Frame.Blur);

        panel.IsEnabled = false;
        _quiet.Step();
        Assert.InRange(_quiet.Stage.Frame.Blur, 0.5f, 0.95f);
        _quiet.Play(seconds: 0.5f);
        Assert.Equal(0, _quiet.Stage.Frame.Blur);
    }

    [Theory]
    [InlineData(50, 20, 50, 20)]
    [InlineData(0, 0, 16, 8)]      // a corner
    [InlineData(70, 37, 70, 32)]   // the upper edge
    [InlineData(5, 20, 10, 20, "0,0 20,0 20,40 0,40")]                  // narrower than the view
    [InlineData(95, 33, 84, 12, "0,0 100,0 100,20 60,20 60,40 0,40")]   // L shape, nearer to one arm
    [InlineData(62, 36, 44, 32, "0,0 100,0 100,20 60,20 60,40 0,40")]   // L shape, nearer to the other arm
    [InlineData(50, 36, 50, 19.2, "0,0 100,0 50,40")]                   // triangle: the view touches two sides
    public void Camera_view_stays_inside_its_bounds(float x, float y, float seenX, float seenY, string outline = "0,0 100,0 100,40 0,40")
    {
        Camera camera = AddCamera(new(x, y));
        camera.Bounds = [.. outline.Split(' ').Select(corner => corner.Split(','))
            .Select(corner => new Vector2(float.Parse(corner[0]), float.Parse(corner[1])))];
        _quiet.Play(seconds: 5);

        Vector2 middle = _quiet.Stage.World.PointAt(new(800, 400));
        Assert.Equal(seenX, middle.X, 0.05f);
        Assert.Equal(seenY, middle.Y, 0.05f);
    }

    [Fact]
    public void Moving_camera_keeps_the_ground_on_whole_pixels_and_its_target_steady()
    {
        SceneObject walker = AddCamera(default).Target!;
        var seen = new HashSet<float>();
        for (int frame = 0; frame < 200; frame++)
        {
            walker.Position += new Vector3(0.0533f, 0.01f, 0);
            _quiet.Step();
            Vector2 ground = _quiet.Stage.World.View.ToPixels(default);
            Assert.Equal(ground, View.Whole(ground));
            if (frame > 150) seen.Add(View.Whole(_quiet.Stage.World.View.ToPixels(new(walker.Position.X, walker.Position.Y))).X);
        }
        Assert.Single(seen);
    }

    private Sprite AddThing(string name, float foot)
    {
        SceneObject thing = _quiet.Add(name);
        thing.Position = new(0, foot, 0);
        thing.Add(new TouchRecorder(_touched));
        return thing.Add(new Sprite { TouchShape = new Shape.Circle(20) });
    }

    private Camera AddCamera(Vector2 targetAt)
    {
        SceneObject target = _quiet.Add("target");
        target.Position = new Vector3(targetAt, 0);
        return _quiet.Add("camera").Add(new Camera { Target = target });
    }

    private void Press()
    {
        _quiet.Step();
        _quiet.Stage.Input.MovePointer(new(800, 400));
        _quiet.Stage.Input.Press();
        _quiet.Stage.Input.Release();
        _quiet.Step();
    }

    private sealed class TouchRecorder(List<string> touched) : Component, ITouchable
    {
        public bool OnTouch(in Touch touch)
        {
            if (touch.Kind == TouchKind.Press) touched.Add(Object.Name);
            return false;
        }
    }
}
