using System.Numerics;
using engine.tests;

namespace core.tests;

public sealed class InputServiceTests : IDisposable
{
    private static readonly Vector2 Here = new(600, 400);

    private readonly QuietStage _quiet = new();
    private readonly Hand _hand;
    private readonly InputService _input = new(tapSeconds: 0.35f, holdSeconds: 0.35f);
    private readonly List<string> _told = [];
    private bool _canHold = true;

    public InputServiceTests()
    {
        _hand = new Hand(_quiet);
        _input.AddTapListener(point => _told.Add($"tap {PixelsOf(point)}"));
        _input.AddHoldListener(point =>
        {
            if (_canHold) _told.Add($"hold {PixelsOf(point)}");
            return _canHold;
        });
        _input.Enable();
        _quiet.Step();
    }

    public void Dispose() => _quiet.EndWell();

    [Theory]
    [InlineData(0.1f, "tap 600, 400")]
    [InlineData(0.3f, "tap 600, 400")]
    [InlineData(0.4f, "hold 600, 400")]
    [InlineData(0.9f, "hold 600, 400")]
    public void Short_press_is_a_tap_and_long_press_is_a_hold(float seconds, params string[] told)
    {
        _hand.PointAt(Here).Press();
        _quiet.Play(seconds);
        _hand.Release();

        Assert.Equal(told, _told);
    }

    [Fact]
    public void Long_press_counts_as_a_tap_if_nothing_can_be_held()
    {
        _canHold = false;
        Camera camera = _quiet.Add("camera").Add(new Camera());
        _quiet.Step();
        _hand.PointAt(Here).Press();
        _quiet.Play(1);
        _hand.Release();
        _hand.Press();
        World world = _quiet.Stage.World;
        camera.Object.Position += new Vector3(world.PointAt(Here + new Vector2(100, 0)) - world.PointAt(Here), 0);
        _quiet.Step();
        _hand.Release();
        Assert.Equal(["tap 600, 400", "tap 500, 400"], _told); // the camera has moved
    }

    [Theory]
    [InlineData(0, 200, 0, 1, 0)]
    [InlineData(0, 30, -30, 0.7071f, 0.7071f)]    // the distance doesn't change the speed
    [InlineData(0, 5, 5, 0, 0)]                   // within the dead zone
    [InlineData(1, 0, 80, 0, -1)]
    public void Joystick_appears_where_a_drag_begins_and_steers(float pressedSeconds, float x, float y, float directionX, float directionY)
    {
        _hand.PointAt(Here).Press();
        _quiet.Play(pressedSeconds);
        Vector2 stick = Here + new Vector2(40, 0);
        _hand.PointAt(stick).PointAt(stick + new Vector2(x, y));

        Assert.Equal(new Vector2(directionX, directionY), _input.MoveDirection, Near);
        _hand.Release();
        Assert.Equal(Vector2.Zero, _input.MoveDirection);
    }

    [Fact]
    public void Quick_drag_is_a_tap_at_its_end_and_never_a_hold()
    {
        _hand.PointAt(Here).Press().PointAt(Here + new Vector2(40, 0)).Release();
        _hand.PointAt(Here).Press().PointAt(Here + new Vector2(40, 0));
        _quiet.Play(1);
        _hand.Release();

        Assert.Equal(["tap 640, 400"], _told);
    }

    [Theory]
    [InlineData(0, -1, Key.S)]
    [InlineData(-1, 0, Key.Left)]
    [InlineData(0.7071f, 0.7071f, Key.W, Key.Right)]
    [InlineData(0, 0, Key.A, Key.D)]
    public void Held_keys_steer_again_after_a_pause(float x, float y, params Key[] keys)
    {
        foreach (Key key in keys) _quiet.Stage.Input.KeyDown(key);
        _quiet.Step();
        Assert.Equal(new Vector2(x, y), _input.MoveDirection, Near);

        _input.Disable();
        _quiet.Step();
        Assert.Equal(Vector2.Zero, _input.MoveDirection);

        _input.Enable();
        _quiet.Step();
        Assert.Equal(new Vector2(x, y), _input.MoveDirection, Near);
    }

    [Fact]
    public void Typing_does_not_move_the_player_character()
    {
        var name = new TextField(new("PelundiRounded-SemiBold", 32, Color.Black));
        _quiet.Add("name").Add(new Canvas { TakesFocus = false, Children = [name] });
        _quiet.Step();
        _quiet.Stage.Input.Focused = name;
        _quiet.Stage.Input.KeyDown(Key.W);
        _quiet.Step();

        Assert.Equal(Vector2.Zero, _input.MoveDirection);
    }

    [Fact]
    public void Open_question_stops_movement_by_keys()
    {
        _quiet.Stage.Input.KeyDown(Key.W);
        _quiet.Add("question").Add(new Canvas());
        _quiet.Step();

        Assert.Equal(Vector2.Zero, _input.MoveDirection);
    }

    [Fact]
    public void Pause_releases_the_joystick()
    {
        _hand.PointAt(Here).Press().PointAt(Here + new Vector2(40, 0)).PointAt(Here + new Vector2(140, 0));
        _input.Disable();
        _quiet.Step();
        _input.Enable();
        _hand.PointAt(Here + new Vector2(200, 0)).Release();

        Assert.Equal(Vector2.Zero, _input.MoveDirection);
        Assert.Empty(_told);
    }

    [Fact]
    public void Tap_on_an_object_does_not_reach_the_ground_but_a_drag_can_start_there()
    {
        SceneObject door = _quiet.Add("door");
        door.Position = new Vector3(_quiet.Stage.World.PointAt(Here), 0);
        door.Add(new Sprite { TouchShape = new Shape.Circle(1) });
        door.Add(new Door(_told));

        _hand.PointAt(Here).Press().Release();
        _hand.Press();
        _quiet.Play(0.3f);
        _hand.Release();
        _hand.PointAt(Here).Press().PointAt(Here + new Vector2(30, 0)).Release(); // a quick tap that slips
        _hand.PointAt(Here).Press().PointAt(Here + new Vector2(20, 0)); // a slower tap that slips
        _quiet.Play(0.3f);
        _hand.Release();
        Assert.Equal(["door", "door", "door", "door"], _told);

        _hand.PointAt(Here).Press().PointAt(Here + new Vector2(30, 0)).PointAt(Here + new Vector2(30, 100));
        Assert.Equal(-Vector2.UnitY, _input.MoveDirection, Near);
    }

    private static bool Near(Vector2 one, Vector2 other) => Vector2.Distance(one, other) < 0.001f;

    private string PixelsOf(Vector2 point)
    {
        Vector2 pixels = _quiet.Stage.World.View.ToPixels(point);
        return $"{pixels.X:0}, {pixels.Y:0}";
    }

    private sealed class Door(List<string> told) : Component, ITouchable
    {
        public bool OnTouch(in Touch touch)
        {
            if (touch.Kind != TouchKind.Click) return false;
            told.Add("door");
            return true;
        }
    }
}
