/*
 * Checks how the world is sorted, touched, shaded and blurred, and where the camera comes to rest.
 * The sorting tests never look at drawing: they stack large touch shapes under the window's
 * centre, press there, and read the order from front to back out of _touched. The camera tests let
 * a camera follow a target within a polygon and convert the window's centre back to a world
 * position. They all rely on the window size set in the constructor, from which the expected
 * numbers follow.
 */
using System.Numerics;

namespace engine.tests;

public sealed class WorldTests : IDisposable
{
    private static readonly Vector2 s_windowCenter = new(800, 400);

    private readonly TestStage _testStage = new();

    // Objects under the last press, from front to back: none of them keeps the touch from those behind it.
    private readonly List<string> _touched = [];

    // A world unit has 50 pixels, so the view is 32 units wide and 16 high.
    public WorldTests() => _testStage.Stage.Frame.Size = 2 * s_windowCenter;

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Objects_lower_on_the_screen_are_in_front_within_their_layer()
    {
        // The layer counts first, then the lower y, then the greater lift. So the teapot comes
        // before the table at the same y, and the lamp post is in front despite its y of 9.
        AddSprite("lamp post", y: 9).Layer = Layer.Front;
        AddSprite("table", y: 3);
        AddSprite("teapot", y: 3).Lift = 1;
        Sprite walker = AddSprite("walker", y: 2);
        AddSprite("rug", y: 1).Layer = Layer.Ground;
        Sprite floor = AddSprite("floor", y: 0);
        floor.Layer = Layer.Ground;
        // Puts the floor behind the rug, although its lower y would bring it to the front of their
        // layer.
        floor.Order = -1;
        Press();
        Assert.Equal(["lamp post", "walker", "teapot", "table", "rug", "floor"], _touched);

        _touched.Clear();
        // Behind the table at y = 3, yet still before the rug, since the layer outweighs the
        // position.
        walker.Object.Position = new(0, 4, 0);
        Press();
        Assert.Equal(["lamp post", "teapot", "table", "walker", "rug", "floor"], _touched);
    }

    [Fact]
    public void Speech_bubble_is_touched_before_the_counter_in_front_of_it()
    {
        AddSprite("bubble", y: 5).IsLit = false; // unlit objects are drawn above all others
        AddSprite("counter", y: 3);
        Press();
        Assert.Equal(["bubble", "counter"], _touched);
    }

    [Fact]
    public void Touch_on_the_figure_of_a_child_object_reaches_the_parent()
    {
        SceneObject villager = _testStage.Add("villager");
        // The recorder sits on the parent and the touch shape on the child, so the name is
        // recorded only if the touch is passed up.
        villager.Add(new TouchRecorder(_touched));
        villager.AddChild("figure").Add(new Figure { TouchShape = new Shape.Box(2, 4, Center: new(0, 2)) });
        Press();
        Assert.Equal(["villager"], _touched);
    }

    [Theory]
    [InlineData(0, -1, true)]
    [InlineData(6, -1, true)]   // the shadow falls to the right
    [InlineData(-5, -1, false)]
    [InlineData(0, -4, false)]  // too far in front of the house
    [InlineData(0, 1, false)]   // behind the house, towards the sun
    public void Person_in_the_shadow_of_a_house_is_drawn_darker(float x, float y, bool isInShadow)
    {
        _testStage.Add("house").Add(new Sprite { Picture = _testStage.Stage.Pictures.Get("places/outdoor/house") });
        _testStage.Add("sun").Add(new Sun { ShadowOffset = new Vector2(1, -0.4f), ShadowColor = Color.Black.Fade(0.4f) });
        SceneObject person = _testStage.Add("person");
        person.Position = new Vector3(x, y, 0);
        person.Add(new Figure { Limbs = { new Limb(_testStage.Stage.Pictures.Get("icons/heart")) } });
        _testStage.Step();

        // An untinted vertex has all bits of its colour set. The cases without shadow also require
        // that the house does not darken itself.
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
        // A single step after the panel is gone, the blur has begun to fade but has not jumped to
        // 0.
        Assert.InRange(_testStage.Stage.Frame.Blur, 0.5f, 0.95f);
        _testStage.Play(seconds: 0.5f);
        Assert.Equal(0, _testStage.Stage.Frame.Blur);
    }

    /// <summary>
    /// Half a view is 16 by 8, so in a place of 100 by 40 the centre can move from 16 to 84 and
    /// from 8 to 32. A target at (70, 37) therefore gives (70, 32).
    /// </summary>
    [Theory]
    [InlineData(50, 20, 50, 20)]
    [InlineData(0, 0, 16, 8)] // a corner
    [InlineData(70, 37, 70, 32)] // the upper edge
    public void Camera_stops_where_its_view_would_leave_the_place(float targetX, float targetY, float x, float y) =>
        AssertCameraStopsAt(new(x, y), target: new(targetX, targetY), bounds: [new(0, 0), new(100, 0), new(100, 40), new(0, 40)]);

    /// <summary>
    /// The place is 20 wide and the view 32, so no x keeps the view inside; the camera takes the
    /// middle, 20 / 2 = 10.
    /// </summary>
    [Fact]
    public void Camera_centers_a_place_that_is_narrower_than_its_view() =>
        AssertCameraStopsAt(new(10, 20), target: new(5, 20), bounds: [new(0, 0), new(20, 0), new(20, 40), new(0, 40)]);

    /// <summary>
    /// In the right arm the centre reaches at most (100 - 16, 20 - 8) = (84, 12), in the upper one
    /// (60 - 16, 40 - 8) = (44, 32). From (62, 36) the upper arm is about 18 away, and the right
    /// one 24.
    /// </summary>
    [Theory]
    [InlineData(95, 33, 84, 12)] // nearer to the right arm
    [InlineData(62, 36, 44, 32)] // nearer to the upper arm
    public void Camera_stays_in_the_nearest_arm_of_an_L_shaped_place(float targetX, float targetY, float x, float y) =>
        AssertCameraStopsAt(new(x, y), target: new(targetX, targetY),
            bounds: [new(0, 0), new(100, 0), new(100, 20), new(60, 20), new(60, 40), new(0, 40)]);

    /// <summary>
    /// The triangle is 100 * (1 - y / 40) wide at height y. It is as wide as the view, 32, at y =
    /// 27.2, where the upper edge of the view stops; the centre is 8 lower, at 19.2.
    /// </summary>
    [Fact]
    public void Camera_stops_where_its_view_touches_two_slanted_sides() =>
        AssertCameraStopsAt(new(50, 19.2f), target: new(50, 36), bounds: [new(0, 0), new(100, 0), new(50, 40)]);

    [Fact]
    public void Moving_camera_keeps_the_ground_on_whole_pixels_and_its_target_steady()
    {
        SceneObject walker = AddCamera(default).Target!;
        var pixelPositions = new HashSet<float>();
        for (int frame = 0; frame < 200; frame++)
        {
            // At 50 pixels per unit this is 2.665 pixels to the right and 0.5 up, so the target
            // itself rarely lands on whole pixels.
            walker.Position += new Vector3(0.0533f, 0.01f, 0);
            _testStage.Step();
            View view = _testStage.Stage.World.View;
            Vector2 ground = view.ToPixels(default);
            Assert.Equal(ground, View.RoundToPixels(ground));
            // At first the camera still lags behind by a changing distance. In the last 49 frames
            // the target has to stay on one and the same pixel column.
            bool hasCaughtUp = frame > 150;
            if (hasCaughtUp) pixelPositions.Add(View.RoundToPixels(view.ToPixels(walker.Position2D)).X);
        }
        Assert.Single(pixelPositions);
    }

    private void AssertCameraStopsAt(Vector2 expectedCenter, Vector2 target, Vector2[] bounds)
    {
        AddCamera(target).Bounds = bounds;
        // Gives the camera time to settle, as it does not reach its target at once.
        _testStage.Play(seconds: 5);

        Vector2 center = _testStage.Stage.World.PointAt(s_windowCenter);
        Assert.Equal(expectedCenter.X, center.X, 0.05f);
        Assert.Equal(expectedCenter.Y, center.Y, 0.05f);
    }

    private Sprite AddSprite(string name, float y)
    {
        SceneObject sceneObject = _testStage.Add(name);
        sceneObject.Position = new(0, y, 0);
        sceneObject.Add(new TouchRecorder(_touched));
        // The circle is so large that the window's centre is within it at each y used here, so the
        // touch order depends on sorting alone.
        return sceneObject.Add(new Sprite { TouchShape = new Shape.Circle(20) });
    }

    private Camera AddCamera(Vector2 targetPosition)
    {
        SceneObject target = _testStage.Add("target");
        target.Position = new Vector3(targetPosition, 0);
        return _testStage.Add("camera").Add(new Camera { Target = target });
    }

    /// <summary>
    /// Steps the stage before the press, so that objects just added or moved are in place, and
    /// after it, so that the caller can read _touched.
    /// </summary>
    private void Press()
    {
        _testStage.Step();
        _testStage.Stage.Input.MovePointer(s_windowCenter);
        _testStage.Stage.Input.Press();
        _testStage.Stage.Input.Release();
        _testStage.Step();
    }

    private sealed class TouchRecorder(List<string> touched) : Component, ITouchable
    {
        public bool OnTouch(in Touch touch)
        {
            // Press also releases the pointer, so other kinds are skipped to have each object once
            // per press.
            if (touch.Kind == TouchKind.Press) touched.Add(Object.Name);
            // Passes the touch on to the objects behind; true would end the list at the foremost
            // one.
            return false;
        }
    }
}
