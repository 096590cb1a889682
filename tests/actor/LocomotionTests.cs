/*
 * Drives a Locomotion on a test stage and records the callbacks of its walks in the order they are
 * raised. One text map feeds both the path grid and the collision boxes, so a cell closed to path
 * finding is also solid for the body. The constructor builds this room anew for each test and puts
 * the goose in the lower left corner. A test then gives orders through MoveTo, Walk or Move, lets
 * the stage play, and compares position, recorded events or the returned wait.
 */
using System.Numerics;
using actor;

namespace pawn.tests;

/// <summary>A goose walks through a furnished room, along paths or steered.</summary>
public sealed class LocomotionTests : IDisposable
{
    /// <summary>
    /// The radius shapes the body, but the speed is not passed to the walker. It has to match the
    /// speed Locomotion uses by itself, or the sliding test fails.
    /// </summary>
    private const float BodyRadius = 0.25f, UnitsPerSecond = 3.2f;

    // Left edge of the furniture.
    private const float WallX = 1;

    // Rows from the top, each cell one unit wide.
    private static readonly string[] s_room =
    [
        ".......",
        ".####..",
        ".#.....",
        ".#.##..",
        "....#..",
    ];

    // Centers of free cells: where the walker starts, the corners of the room, and a cell between two pieces of furniture.
    private static readonly Vector2 s_start = new(0.5f, 0.5f), s_lowerRight = new(6.5f, 0.5f), s_upperRight = new(6.5f, 4.5f);
    private static readonly Vector2 s_left = new(0.5f, 3.5f), s_behindFurniture = new(2.5f, 2.5f);

    private readonly TestStage _testStage = new();
    private readonly PathGrid _grid;
    private readonly Locomotion _walker;
    /// <summary>
    /// Callbacks of different walks add the same words, so a test that starts two walks also needs
    /// the final position to tell which one was carried out.
    /// </summary>
    private readonly List<string> _events = [];

    public LocomotionTests()
    {
        // Indexed by column, then row from the bottom, while s_room is indexed by row from the
        // top. IsBlocked does the conversion.
        var nodes = new PathNode[s_room[0].Length, s_room.Length];
        List<Shape> walls = [];
        for (int y = 0; y < s_room.Length; y++)
        {
            for (int x = 0; x < s_room[y].Length; x++)
            {
                bool isBlocked = IsBlocked(new Vector2(x, y));
                nodes[x, y] = new PathNode(IsWalkable: !isBlocked);
                // A box is placed by its center, hence the half unit added to the cell's lower
                // left corner.
                if (isBlocked) walls.Add(new Shape.Box(1, 1, new Vector2(x + 0.5f, y + 0.5f)));
            }
        }
        _grid = new PathGrid(nodes, Vector2.Zero, cellSize: 1);
        _testStage.Add("furniture").Add(new Wall([.. walls]));

        SceneObject goose = _testStage.Add("goose");
        Body body = goose.Add(new Body(new Shape.Circle(BodyRadius)));
        _walker = goose.Add(new Locomotion(body, goose.Add(new GooseFigure()), _grid.FindPath));
        _walker.Position = s_start;
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Walk_leads_around_furniture()
    {
        Walk(to: s_behindFurniture);
        // Steps frame by frame until the first event, so that positions on the way are checked
        // too. The frame limit turns a walk that never ends into a failure instead of an endless
        // loop.
        for (int frame = 0; _events.Count == 0; frame++)
        {
            Assert.True(frame < 600, "The goose never arrived.");
            Assert.False(IsInFurniture(_walker.Position), $"The goose walks through the furniture at {_walker.Position}.");
            _testStage.Step();
        }
    }

    [Fact]
    public void Walk_ends_at_the_center_of_a_cell_where_the_walker_stands_still()
    {
        // The target (2.7, 2.2) lies off-center in cell (2, 2), so the walk must end at (2.5,
        // 2.5). The way there leads right below the furniture and then up, which leaves the goose
        // facing right.
        Walk(to: s_behindFurniture + new Vector2(0.2f, -0.3f));
        _testStage.Play(seconds: 8);
        Assert.Equal(s_behindFurniture, _walker.Position);
        Assert.Equal((Vector2.Zero, FaceDirection.Right), (_walker.Velocity, _walker.FaceDirection));
    }

    [Fact]
    public void Arrival_raises_both_callbacks()
    {
        Walk(to: s_lowerRight);
        _testStage.Play(seconds: 8);
        Assert.Equal(["ended", "arrived"], _events);
    }

    [Fact]
    public void Walk_to_the_current_position_arrives_at_once()
    {
        // No stage step follows: the callback must come from within MoveTo. No walk was under way,
        // so "ended" is absent.
        Walk(to: _walker.Position);
        Assert.Equal(["arrived"], _events);
    }

    [Fact]
    public void Steering_ends_a_walk()
    {
        BeginWalk();
        // The steering is not released, so it goes on for the whole 8 seconds. A walk that
        // survived it would add "arrived".
        _walker.Move(-Vector2.UnitX);
        _testStage.Play(seconds: 8);
        Assert.Equal(["ended"], _events);
    }

    [Fact]
    public void Steering_does_not_end_an_uninterruptible_walk()
    {
        BeginWalk(canInterrupted: false);
        _walker.Move(-Vector2.UnitX);
        _testStage.Play(seconds: 8);
        Assert.Equal(["ended", "arrived"], _events);
    }

    [Fact]
    public void New_walk_replaces_the_current_one()
    {
        BeginWalk();
        Walk(to: s_left);
        Assert.Equal(["ended"], _events); // the first walk

        _testStage.Play(seconds: 8);
        Assert.Equal(["ended", "ended", "arrived"], _events);
        Assert.Equal(s_left, _walker.Position);
    }

    [Fact]
    public void Uninterruptible_walk_that_follows_another_arrives_at_once_and_the_other_goes_on()
    {
        BeginWalk();
        Walk(to: s_left, canInterrupted: false);
        Assert.Equal(["ended", "arrived"], _events);

        _testStage.Play(seconds: 8);
        // The early "arrived" came while the walker was still far from s_left. The last one
        // belongs to the first walk, whose arrival adds no second "ended".
        Assert.Equal(["ended", "arrived", "arrived"], _events);
        Assert.Equal(s_lowerRight, _walker.Position);
    }

    [Fact]
    public void Walk_to_the_current_position_does_not_end_another_one()
    {
        BeginWalk();
        Walk(to: _walker.Position);
        Assert.Equal(["ended", "arrived"], _events);

        _testStage.Play(seconds: 8);
        Assert.Equal(["ended", "arrived", "arrived"], _events);
    }

    [Fact]
    public void Stopped_walk_raises_no_callback()
    {
        BeginWalk();
        _walker.Stop();
        _testStage.Play(seconds: 8);
        // Steering would end a walk that is still pending, so this shows that Stop has dropped the
        // walk together with its callbacks.
        _walker.Move(Vector2.UnitX);
        Assert.Empty(_events);
    }

    [Fact]
    public void Frozen_walker_ignores_all_movement()
    {
        BeginWalk();
        _walker.Freeze();
        _testStage.Step(); // the drawn position is one step behind
        Vector2 position = _walker.Position;
        Walk(to: s_lowerRight);
        _walker.Move(Vector2.UnitX);
        _testStage.Play(seconds: 8);
        Assert.Empty(_events);
        Assert.Equal(position, _walker.Position, IsNear);
    }

    [Theory]
    [InlineData("arrives")]
    [InlineData("is there already")]
    [InlineData("is steered")]
    [InlineData("is stopped")]
    [InlineData("is frozen")]
    [InlineData("is hidden")]
    [InlineData("is hidden already")]
    [InlineData("is sent elsewhere")]
    [InlineData("is sent to its own position")]
    public void Waiting_for_a_walk_ends_however_the_walk_ends(string end)
    {
        // The object has to be hidden before Walk is called, as this case expects a wait that is
        // over from the beginning.
        if (end == "is hidden already") _walker.Object.IsActive = false;
        IWait walk = _walker.Walk(end == "is there already" ? _walker.Position : s_lowerRight);
        // At 3.2 units per second this covers about one unit of a way of at least six, so the walk
        // is still under way.
        _testStage.Play(seconds: 0.3f);
        Assert.Equal(!end.EndsWith("already", StringComparison.Ordinal), walk.KeepWaiting(0));

        // The two "already" cases match no branch, as their wait has ended before. Apart from
        // "arrives", no time passes after the action, so the wait must end without another stage
        // step.
        switch (end)
        {
            case "arrives": _testStage.Play(seconds: 8); break;
            case "is steered": _walker.Move(-Vector2.UnitX); break;
            case "is stopped": _walker.Stop(); break;
            case "is frozen": _walker.Freeze(); break;
            case "is hidden": _walker.Object.IsActive = false; break;
            case "is sent elsewhere": _walker.Walk(s_left); break;
            case "is sent to its own position": _walker.Walk(_walker.Position); break;
        }
        Assert.False(walk.KeepWaiting(0));
    }

    [Fact]
    public void Steered_walker_stops_at_a_wall()
    {
        _walker.Position = new Vector2(0.5f, 2);
        // Unhindered, the walker would cover 3.2 * 0.5 = 1.6 units and reach x = 2.1. The wall
        // holds its center one radius away, at 0.75.
        Steer(Vector2.UnitX, seconds: 0.5f);
        Assert.Equal(new Vector2(WallX - BodyRadius, 2), _walker.Position, IsNear);
    }

    [Fact]
    public void Walker_steered_diagonally_slides_along_a_wall()
    {
        _walker.Position = new Vector2(WallX - BodyRadius, 2);
        Steer(new Vector2(1, 1), seconds: 0.5f);
        Assert.Equal(WallX - BodyRadius, _walker.Position.X, 0.03f);
        // A diagonal direction gives no extra speed: each axis gets the share √0.5, so y grows by
        // about 1.13 to 3.13, still below the wall's upper end at 4.
        Assert.Equal(2 + UnitsPerSecond * 0.5f * MathF.Sqrt(0.5f), _walker.Position.Y, 0.1f);
    }

    // A path may lead between two blocked cells that touch at a corner. If interrupted there, the walker must get out.
    [Fact]
    public void Walker_never_gets_stuck()
    {
        // The fixed seed repeats the same moves in each run, so a failure can be reproduced.
        Random random = new(1);
        for (int i = 0; i < 300; i++)
        {
            // Targets fall anywhere in the 7 by 5 room, blocked cells included.
            Walk(to: new(random.NextSingle() * 7, random.NextSingle() * 5));
            _testStage.Play(seconds: random.NextSingle() * 2);
            // The upper bound of Next is exclusive, so each axis gets -1, 0 or 1.
            Steer(new Vector2(random.Next(-1, 2), random.Next(-1, 2)), seconds: random.NextSingle());
        }
        Walk(to: s_upperRight);
        _testStage.Play(seconds: 8);

        Assert.Equal(s_upperRight, _walker.Position);
    }

    /// <summary>Starts a walk to the opposite corner, and plays a part of it.</summary>
    private void BeginWalk(bool canInterrupted = true)
    {
        Walk(to: s_lowerRight, canInterrupted);
        _testStage.Play(seconds: 0.3f);
    }

    private void Walk(Vector2 to, bool canInterrupted = true) =>
        _walker.MoveTo(to, canInterrupted, onReachDestination: () => _events.Add("arrived"), onInterrupted: () => _events.Add("ended"));

    private void Steer(Vector2 direction, float seconds)
    {
        _walker.Move(direction);
        _testStage.Play(seconds);
        // A direction stays in force until the next call, so it must be reset or the walker would
        // keep going after the given time.
        _walker.Move(Vector2.Zero);
    }

    /// <summary>
    /// Row 0 is the last string: (1.5, 1.2) reads s_room[3][1], a blocked cell. The point must lie
    /// within the room, or the index is out of range.
    /// </summary>
    private static bool IsBlocked(Vector2 point) => s_room[s_room.Length - 1 - (int)point.Y][(int)point.X] == '#';

    // The walker may brush a corner.
    private static bool IsInFurniture(Vector2 point) => IsBlocked(point + new Vector2(0.1f)) && IsBlocked(point - new Vector2(0.1f));
    private static bool IsNear(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.03f;
}
