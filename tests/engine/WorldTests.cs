using System.Numerics;

namespace engine.tests;

public sealed class WorldTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly List<string> _touched = [];

    // 50 pixels a unit; the view is 32 wide and 16 high.
    public WorldTests() => _testStage.Stage.Frame.Size = new(1600, 800);

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Objects_lower_on_the_screen_are_in_front_within_their_layer()
    {
        AddSprite("lamp post", 9).Layer = Layer.Front;
        AddSprite("table", 3);
        AddSprite("teapot", 3).Lift = 1;
        Sprite walker = AddSprite("walker", 2);
        AddSprite("rug", 1).Layer = Layer.Ground;
        Sprite floor = AddSprite("floor", 0);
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
        AddSprite("bubble", 5).IsLit = false;
        AddSprite("counter", 3);
        Press();
        Assert.Equal(["bubble", "counter"], _touched);
    }

    [Fact]
    public void Touch_on_the_figure_of_a_child_object_reaches_the_parent()
    {
        SceneObject villager = _testStage.Add("villager");
        villager.Add(new TouchRecorder(_touched));
        villager.AddChild("figure").Add(new Figure { TouchShape = new Shape.Box(2, 4, Center: new(0, 2)) });
        Press();
        Assert.Equal(["villager"], _touched);
    }

    [Theory]
    [InlineData(0, -1, true)]
    [InlineData(6, -1, true)]
    [InlineData(-5, -1, false)]
    [InlineData(0, -4, false)]
    [InlineData(0, 1, false)] // behind the house, towards the sun
    public void Person_in_the_shadow_of_a_house_is_drawn_darker(float x, float y, bool isInShadow)
    {
        _testStage.Add("house").Add(new Sprite { Picture = _testStage.Stage.Pictures.Get("places/outdoor/house") });
        _testStage.Add("sun").Add(new Sun { ShadowOffset = new Vector2(1, -0.4f), ShadowColor = Color.Black.Fade(0.4f) });
        SceneObject person = _testStage.Add("person");
        person.Position = new Vector3(x, y, 0);
        person.Add(new Figure { Limbs = { new Limb(_testStage.Stage.Pictures.Get("icons/heart")) } });
        _testStage.Step();

        Assert.Equal(isInShadow, _testStage.Stage.Frame.World.Vertices.ToArray().Any(corner => corner.Color != uint.MaxValue));
    }

    [Fact]
    public void World_is_blurred_while_a_screen_covers_it()
    {
        Canvas panel = _testStage.Add("panel").Add(new Canvas { Children = [new Backdrop(Color.White)] });
        _testStage.Play(seconds: 0.5f);
        Assert.Equal(1, _testStage.Stage.Frame.Blur);

        panel.IsEnabled = false;
        _testStage.Step();
        Assert.InRange(_testStage.Stage.Frame.Blur, 0.5f, 0.95f);
        _testStage.Play(seconds: 0.5f);
        Assert.Equal(0, _testStage.Stage.Frame.Blur);
    }

    [Theory]
    [InlineData(50, 20, 50, 20)]
    [InlineData(0, 0, 16, 8)]      // a corner
    [InlineData(70, 37, 70, 32)]   // the upper edge
    [InlineData(5, 20, 10, 20, "0,0 20,0 20,40 0,40")]                  // narrower than the view
    [InlineData(95, 33, 84, 12, "0,0 100,0 100,20 60,20 60,40 0,40")]   // L shape, nearer to one arm
    [InlineData(62, 36, 44, 32, "0,0 100,0 100,20 60,20 60,40 0,40")]   // L shape, nearer to the other arm
    [InlineData(50, 36, 50, 19.2, "0,0 100,0 50,40")]                   // triangle: the view touches two sides
    public void Camera_view_stays_inside_its_bounds(float x, float y, float expectedX, float expectedY,
        string outline = "0,0 100,0 100,40 0,40")
    {
        Camera camera = AddCamera(new(x, y));
        camera.Bounds = [.. outline.Split(' ').Select(corner => corner.Split(','))
            .Select(corner => new Vector2(float.Parse(corner[0]), float.Parse(corner[1])))];
        _testStage.Play(seconds: 5);

        Vector2 center = _testStage.Stage.World.PointAt(new(800, 400));
        Assert.Equal(expectedX, center.X, 0.05f);
        Assert.Equal(expectedY, center.Y, 0.05f);
    }

    [Fact]
    public void Moving_camera_keeps_the_ground_on_whole_pixels_and_its_target_steady()
    {
        SceneObject walker = AddCamera(default).Target!;
        var pixelPositions = new HashSet<float>();
        for (int frame = 0; frame < 200; frame++)
        {
            walker.Position += new Vector3(0.0533f, 0.01f, 0);
            _testStage.Step();
            View view = _testStage.Stage.World.View;
            Vector2 ground = view.ToPixels(default);
            Assert.Equal(ground, View.RoundToPixels(ground));
            if (frame > 150) pixelPositions.Add(View.RoundToPixels(view.ToPixels(walker.Position2D)).X);
        }
        Assert.Single(pixelPositions);
    }

    private Sprite AddSprite(string name, float y)
    {
        SceneObject sceneObject = _testStage.Add(name);
        sceneObject.Position = new(0, y, 0);
        sceneObject.Add(new TouchRecorder(_touched));
        return sceneObject.Add(new Sprite { TouchShape = new Shape.Circle(20) });
    }

    private Camera AddCamera(Vector2 targetAt)
    {
        SceneObject target = _testStage.Add("target");
        target.Position = new Vector3(targetAt, 0);
        return _testStage.Add("camera").Add(new Camera { Target = target });
    }

    private void Press()
    {
        _testStage.Step();
        _testStage.Stage.Input.MovePointer(new(800, 400));
        _testStage.Stage.Input.Press();
        _testStage.Stage.Input.Release();
        _testStage.Step();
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
