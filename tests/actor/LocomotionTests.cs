using System.Numerics;
using actor;
using engine.tests;

namespace pawn.tests;

public sealed class LocomotionTests : IDisposable
{
    // Rows from the top, each cell one unit wide.
    private static readonly string[] Room =
    [
        ".......",
        ".####..",
        ".#.....",
        ".#.##..",
        "....#..",
    ];

    private readonly TestStage _testStage = new();
    private readonly PathGrid _grid;
    private readonly Locomotion _walker;
    private readonly List<string> _events = [];

    public LocomotionTests()
    {
        var nodes = new PathNode[Room[0].Length, Room.Length];
        List<Shape> walls = [];
        for (int y = 0; y < Room.Length; y++)
        {
            for (int x = 0; x < Room[y].Length; x++)
            {
                bool isBlocked = IsBlocked(new Vector2(x, y));
                nodes[x, y] = new PathNode(IsWalkable: !isBlocked);
                if (isBlocked) walls.Add(new Shape.Box(1, 1, new Vector2(x + 0.5f, y + 0.5f)));
            }
        }
        _grid = new PathGrid(nodes, Vector2.Zero, cellSize: 1);
        _testStage.Add("furniture").Add(new Wall([.. walls]));

        SceneObject goose = _testStage.Add("goose");
        Body body = goose.Add(new Body(new Shape.Circle(0.25f)));
        _walker = goose.Add(new Locomotion(body, goose.Add(new GooseFigure()), _grid.FindPath));
        _walker.Position = new Vector2(0.5f, 0.5f);
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Walk_leads_around_furniture_and_reports_its_end_before_the_arrival()
    {
        Walk(to: new(2.7f, 2.2f));
        for (int frame = 0; _events.Count == 0; frame++)
        {
            Assert.True(frame < 600, "The goose never arrived.");
            Assert.False(IsInFurniture(_walker.Position), $"The goose walks through the furniture at {_walker.Position}.");
            _testStage.Step();
        }
        _testStage.Step(); // the drawn position is one step behind

        Assert.Equal(["over", "there"], _events);
        Assert.Equal(new Vector2(2.5f, 2.5f), _walker.Position);
        Assert.Equal((Vector2.Zero, FaceDirection.Right), (_walker.Velocity, _walker.FaceDirection));
    }

    [Theory]
    [InlineData("already there", "there")]
    [InlineData("steered", "over")]
    [InlineData("steered, uninterruptible", "over, there")]
    [InlineData("sent elsewhere", "over, over, there")]
    [InlineData("sent elsewhere, uninterruptible", "over, there, there")]
    [InlineData("sent to its own position", "over, there, there")]
    [InlineData("stopped", "")]
    [InlineData("frozen", "")]
    public void Callbacks_of_a_walk_depend_on_how_it_ends(string end, string expected)
    {
        Vector2 corner = new(6.5f, 0.5f);
        Walk(end == "already there" ? _walker.Position : corner, canInterrupted: end != "steered, uninterruptible");
        _testStage.Play(seconds: 0.3f);
        switch (end)
        {
            case "steered" or "steered, uninterruptible": _walker.Move(-Vector2.UnitX); break;
            case "sent elsewhere": Walk(to: new(0.5f, 3.5f)); break;
            case "sent elsewhere, uninterruptible": Walk(to: new(0.5f, 3.5f), canInterrupted: false); break;
            case "sent to its own position": Walk(_walker.Position); break;
            case "stopped": _walker.Stop(); break;
            case "frozen":
                _walker.Freeze();
                Walk(corner);
                _walker.Move(Vector2.UnitX);
                break;
        }
        _testStage.Play(seconds: 8);
        _walker.Move(Vector2.UnitX);

        Assert.Equal(expected, string.Join(", ", _events));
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
        if (end == "is hidden already") _walker.Object.IsActive = false;
        IWait walk = _walker.Walk(end == "is there already" ? _walker.Position : new Vector2(6.5f, 0.5f));
        _testStage.Play(seconds: 0.3f);
        Assert.Equal(!end.EndsWith("already", StringComparison.Ordinal), walk.KeepWaiting(0));

        switch (end)
        {
            case "arrives": _testStage.Play(seconds: 8); break;
            case "is steered": _walker.Move(-Vector2.UnitX); break;
            case "is stopped": _walker.Stop(); break;
            case "is frozen": _walker.Freeze(); break;
            case "is hidden": _walker.Object.IsActive = false; break;
            case "is sent elsewhere": _walker.Walk(new Vector2(0.5f, 3.5f)); break;
            case "is sent to its own position": _walker.Walk(_walker.Position); break;
        }
        Assert.False(walk.KeepWaiting(0));
    }

    [Fact]
    public void Steered_walker_stops_at_a_wall_and_slides_along_it()
    {
        _walker.Position = new Vector2(0.5f, 2);
        Steer(Vector2.UnitX, seconds: 0.5f);
        Assert.Equal(new Vector2(0.75f, 2), _walker.Position, IsNear);

        Steer(new Vector2(1, 1), seconds: 0.5f);
        Assert.Equal(0.75f, _walker.Position.X, 0.03f);
        Assert.Equal(2 + 3.2f / 2 * MathF.Sqrt(0.5f), _walker.Position.Y, 0.1f);
    }

    // A path may lead between two blocked cells that touch at a corner. If interrupted there, the walker must get out.
    [Fact]
    public void Walker_never_gets_stuck()
    {
        Random random = new(1);
        for (int i = 0; i < 300; i++)
        {
            Walk(to: new(random.NextSingle() * 7, random.NextSingle() * 5));
            _testStage.Play(seconds: random.NextSingle() * 2);
            Steer(new Vector2(random.Next(-1, 2), random.Next(-1, 2)), seconds: random.NextSingle());
        }
        Walk(to: new(6.5f, 4.5f));
        _testStage.Play(seconds: 8);

        Assert.Equal(new Vector2(6.5f, 4.5f), _walker.Position);
    }

    private void Walk(Vector2 to, bool canInterrupted = true) =>
        _walker.MoveTo(to, canInterrupted, onReachDestination: () => _events.Add("there"), onInterrupted: () => _events.Add("over"));

    private void Steer(Vector2 direction, float seconds)
    {
        _walker.Move(direction);
        _testStage.Play(seconds);
        _walker.Move(Vector2.Zero);
    }

    private static bool IsBlocked(Vector2 point) => Room[Room.Length - 1 - (int)point.Y][(int)point.X] == '#';

    // The walker may brush a corner.
    private static bool IsInFurniture(Vector2 point) => IsBlocked(point + new Vector2(0.1f)) && IsBlocked(point - new Vector2(0.1f));
    private static bool IsNear(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.03f;
}
