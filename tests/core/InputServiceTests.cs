/*
 * Checks how presses, drags and held keys turn into taps, holds and a movement direction. The
 * constructor registers listeners that write taps and accepted holds into `_events` as text with
 * screen pixels, and a door placed in the scene writes into the same list, so a test can assert
 * what happened as well as what did not. Tests send pointer or key input, let time pass with
 * `Step` or `Play`, and then read `_events` or `MoveDirection`. xUnit creates a new instance for
 * each test case, so each begins with an empty list and a stage of its own.
 */
using System.Numerics;

namespace core.tests;

public sealed class InputServiceTests : IDisposable
{
    // Longest tap, and shortest hold.
    private const float GestureSeconds = 0.35f;

    private static readonly Vector2 s_pressPoint = new(600, 400);

    // Beyond the distance up to which a press may slip.
    private static readonly Vector2 s_dragStart = s_pressPoint + new Vector2(40, 0);

    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    /// <summary>
    /// One limit serves both gestures, so no length of press falls between them: 0.3 seconds gives
    /// a tap and 0.4 a hold.
    /// </summary>
    private readonly InputService _inputService = new(GestureSeconds, GestureSeconds);
    private readonly List<string> _events = [];
    /// <summary>
    /// The hold listener reads this when it is called, so a test may still change it after the
    /// constructor has registered the listener.
    /// </summary>
    private bool _canHold = true;

    public InputServiceTests()
    {
        _input = new InputSimulator(_testStage);
        _inputService.AddTapListener(point => _events.Add($"tap {PixelsOf(point)}"));
        _inputService.AddHoldListener(point =>
        {
            // The result tells the service whether something was held. After false, the release
            // still counts as a tap, so a declined hold must not be recorded here.
            if (_canHold) _events.Add($"hold {PixelsOf(point)}");
            return _canHold;
        });
        _inputService.Enable();
        _testStage.Step();
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData(0.1f, "tap 600, 400")]
    [InlineData(0.3f, "tap 600, 400")]
    [InlineData(0.4f, "hold 600, 400")]
    [InlineData(0.9f, "hold 600, 400")]
    public void Short_press_is_a_tap_and_long_press_is_a_hold(float seconds, params string[] expected)
    {
        _input.PointAt(s_pressPoint).Press();
        _testStage.Play(seconds);
        _input.Release();

        Assert.Equal(expected, _events);
    }

    [Fact]
    public void Long_press_counts_as_a_tap_if_nothing_can_be_held()
    {
        _canHold = false;

        _input.PointAt(s_pressPoint).Press();
        _testStage.Play(seconds: 1);
        _input.Release();

        Assert.Equal(["tap 600, 400"], _events);
    }

    [Fact]
    public void Tap_keeps_its_point_in_the_world_while_the_camera_moves()
    {
        Camera camera = _testStage.Add("camera").Add(new Camera());
        _testStage.Step();
        World world = _testStage.Stage.World;

        _input.PointAt(s_pressPoint).Press();
        // Moves the camera by the world distance that 100 pixels span, so the pressed point now
        // appears at 600 - 100 = 500. The listener converts the point when the tap is raised,
        // which is after this move.
        camera.Object.Position += new Vector3(world.PointAt(s_pressPoint + new Vector2(100, 0)) - world.PointAt(s_pressPoint), 0);
        _testStage.Step();
        _input.Release();

        Assert.Equal(["tap 500, 400"], _events); // the same point in the world, which is now 100 pixels further left
    }

    [Theory]
    [InlineData(200, 0, 1, 0)]
    [InlineData(30, -30, 0.7071f, 0.7071f)]    // the distance doesn't change the speed
    [InlineData(5, 5, 0, 0)]                   // within the dead zone
    public void Drag_steers_in_its_direction_until_the_release(float pixelsRight, float pixelsDown, float directionX, float directionY)
    {
        // The first move begins the drag, and the direction is measured from there, not from the
        // press point. Pixels count downwards but directions upwards, so (30, -30) gives (0.7071,
        // 0.7071).
        _input.PointAt(s_pressPoint).Press().PointAt(s_dragStart).PointAt(s_dragStart + new Vector2(pixelsRight, pixelsDown));
        Assert.Equal(new Vector2(directionX, directionY), _inputService.MoveDirection, AreClose);

        _input.Release();
        Assert.Equal(Vector2.Zero, _inputService.MoveDirection);
    }

    [Fact]
    public void Drag_after_a_long_press_also_steers()
    {
        _input.PointAt(s_pressPoint).Press();
        // By now the hold has been accepted, and the drag that follows must steer nonetheless.
        _testStage.Play(seconds: 1);
        _input.PointAt(s_dragStart).PointAt(s_dragStart + new Vector2(0, 80));

        Assert.Equal(-Vector2.UnitY, _inputService.MoveDirection, AreClose);
    }

    [Fact]
    public void Quick_drag_counts_as_a_tap_on_its_last_point()
    {
        // No time is played between press and release, so this is short enough for a tap although
        // the pointer moves 40 pixels.
        _input.PointAt(s_pressPoint).Press().PointAt(s_dragStart).Release();

        Assert.Equal(["tap 640, 400"], _events);
    }

    [Fact]
    public void Long_drag_is_neither_a_tap_nor_a_hold()
    {
        // The pointer has to leave the slip range before the time passes; otherwise the wait would
        // end in a hold.
        _input.PointAt(s_pressPoint).Press().PointAt(s_dragStart);
        _testStage.Play(seconds: 1);
        _input.Release();

        Assert.Empty(_events);
    }

    [Theory]
    [InlineData(0, -1, Key.S)]
    [InlineData(-1, 0, Key.Left)]
    [InlineData(0.7071f, 0.7071f, Key.W, Key.Right)]
    [InlineData(0, 0, Key.A, Key.D)]
    public void Held_keys_steer_again_after_a_pause(float x, float y, params Key[] keys)
    {
        // Opposite keys cancel each other, and two at right angles give a direction of length 1,
        // not (1, 1).
        foreach (Key key in keys) _testStage.Stage.Input.KeyDown(key);
        _testStage.Step();
        Assert.Equal(new Vector2(x, y), _inputService.MoveDirection, AreClose);

        _inputService.Disable();
        _testStage.Step();
        Assert.Equal(Vector2.Zero, _inputService.MoveDirection);

        // The keys are still down and no new `KeyDown` follows, so the service has to find their
        // state again by itself.
        _inputService.Enable();
        _testStage.Step();
        Assert.Equal(new Vector2(x, y), _inputService.MoveDirection, AreClose);
    }

    [Fact]
    public void Typing_does_not_move_the_player_character()
    {
        var name = new TextField(new("PelundiRounded-SemiBold", 32, Color.Black));
        // With `TakesFocus` false the canvas alone does not stop the keys, as the first assertion
        // shows. What stops them is the focus on the text field.
        _testStage.Add("name").Add(new Canvas { TakesFocus = false, Children = [name] });
        _testStage.Stage.Input.KeyDown(Key.W);
        _testStage.Step();
        Assert.Equal(Vector2.UnitY, _inputService.MoveDirection);

        // Releasing the key first makes the next press a new one, which arrives while the field
        // has the focus.
        _testStage.Stage.Input.KeyUp(Key.W);
        _testStage.Stage.Input.Focused = name;
        _testStage.Stage.Input.KeyDown(Key.W);
        _testStage.Step();
        Assert.Equal(Vector2.Zero, _inputService.MoveDirection);
    }

    [Fact]
    public void Canvas_that_takes_the_focus_stops_movement_by_keys()
    {
        _testStage.Stage.Input.KeyDown(Key.W);
        _testStage.Step();
        Assert.Equal(Vector2.UnitY, _inputService.MoveDirection);

        _testStage.Add("question").Add(new Canvas { TakesFocus = true });
        _testStage.Step();

        Assert.Equal(Vector2.Zero, _inputService.MoveDirection);
    }

    [Fact]
    public void Pause_releases_the_joystick()
    {
        _input.PointAt(s_pressPoint).Press().PointAt(s_dragStart).PointAt(s_dragStart + new Vector2(100, 0));
        Assert.Equal(Vector2.UnitX, _inputService.MoveDirection, AreClose);

        _inputService.Disable();
        _testStage.Step();
        // The pointer is still pressed here. Moving it further must not resume the old drag, and
        // its release must not count as a tap.
        _inputService.Enable();
        _input.PointAt(s_dragStart + new Vector2(160, 0)).Release();

        Assert.Equal(Vector2.Zero, _inputService.MoveDirection);
        Assert.Empty(_events);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.3f, 0)]
    [InlineData(0, 30)]       // a quick tap that slips
    [InlineData(0.3f, 20)]    // a slower one
    public void Tap_on_an_object_does_not_reach_the_ground(float seconds, float slippedPixels)
    {
        AddDoorAt(s_pressPoint);

        // Both slips stay below the 40 pixels with which other tests begin a drag, so the press
        // remains a click on the door.
        _input.PointAt(s_pressPoint).Press().PointAt(s_pressPoint + new Vector2(slippedPixels, 0));
        _testStage.Play(seconds);
        _input.Release();

        Assert.Equal(["door"], _events);
    }

    [Fact]
    public void Drag_that_begins_on_an_object_steers()
    {
        AddDoorAt(s_pressPoint);

        _input.PointAt(s_pressPoint).Press().PointAt(s_dragStart).PointAt(s_dragStart + new Vector2(0, 100));

        Assert.Equal(-Vector2.UnitY, _inputService.MoveDirection, AreClose);
    }

    private void AddDoorAt(Vector2 pixels)
    {
        SceneObject door = _testStage.Add("door");
        door.Position = new Vector3(_testStage.Stage.World.PointAt(pixels), 0);
        door.Add(new Sprite { TouchShape = new Shape.Circle(1) });
        door.Add(new Door(_events));
    }

    /// <summary>
    /// The tolerance is needed because 0.7071 in the test data is a rounded value.
    /// </summary>
    private static bool AreClose(Vector2 first, Vector2 second) => Vector2.Distance(first, second) < 0.001f;

    private string PixelsOf(Vector2 point)
    {
        // Uses the view as it is at the time of the call. Rounding to whole pixels hides small
        // errors from converting to the world and back.
        Vector2 pixels = _testStage.Stage.World.View.ToPixels(point);
        return $"{pixels.X:0}, {pixels.Y:0}";
    }

    private sealed class Door(List<string> events) : Component, ITouchable
    {
        public bool OnTouch(in Touch touch)
        {
            // Declining other kinds of touch leaves a drag that begins on the door free to steer.
            // Returning true for a click keeps it from the tap listener.
            if (touch.Kind != TouchKind.Click) return false;
            events.Add("door");
            return true;
        }
    }
}
