/*
 * Checks how circle bodies move, collide, enter triggers and are found by searches, by playing a
 * test stage frame by frame and comparing positions or recorded events. A test places objects with
 * AddWall, AddBody or AddTrigger, drives them with Walk, Step or Play, and then asserts. Triggers
 * made by AddTrigger write into _events, so the order of its entries is the order of the reports.
 * xUnit creates a new instance for each test, so the stage and the list start empty, and Dispose
 * ends the stage.
 */
using System.Numerics;

namespace engine.tests;

public sealed class BodyTests : IDisposable
{
    /// <summary>
    /// Expected resting places are computed from this: a body stops when its edge touches, so its
    /// center stays one radius away from the wall.
    /// </summary>
    private const float BodyRadius = 0.3f;

    private readonly TestStage _testStage = new();
    private readonly List<string> _events = [];

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Body_moves_with_its_velocity()
    {
        Body walker = AddBody("walker", at: default);

        Walk(walker, new Vector2(3, 1), seconds: 1);

        AssertIsAt(new Vector2(3, 1), walker);
    }

    [Fact]
    public void Body_glides_along_a_wall()
    {
        const float wallX = 4.5f;
        AddWall(wallX);
        Body walker = AddBody("walker", at: default);

        Walk(walker, new Vector2(3, 1), seconds: 3);

        // The wall takes the x part of the motion and leaves the y part: x stops at 4.5 - 0.3 =
        // 4.2 instead of reaching 9, while y gets its full 3 * 1 = 3.
        AssertIsAt(new Vector2(wallX - BodyRadius, 3), walker);
        Assert.Equal(0, walker.Velocity.X, 0.01f);
    }

    [Fact]
    public void Body_does_not_get_stuck_in_an_inner_corner()
    {
        // An L-shaped house whose inner corner is at (2, 2).
        _testStage.Add("house").Add(new Wall(new Shape.Polygon([new(1, 1), new(4, 1), new(4, 2), new(2, 2), new(2, 4), new(1, 4)])));
        Body walker = AddBody("walker", at: new(3, 3));

        Walk(walker, new Vector2(-4, -4), seconds: 1);
        // Unhindered the walker would reach (-1, -1). Both inner faces lie at 2, so it rests at
        // 2.3 on each axis.
        AssertIsAt(new Vector2(2 + BodyRadius), walker);

        Walk(walker, new Vector2(1, 1), seconds: 1);
        // Walking out again must cover the full distance, from 2.3 to 3.3; a body caught in the
        // corner would lag behind.
        AssertIsAt(new Vector2(3 + BodyRadius), walker);
    }

    [Fact]
    public void Body_stays_inside_a_fence()
    {
        // The first point is repeated at the end, which closes the line into a square.
        _testStage.Add("fence").Add(new Wall(new Shape.Line([new(-5, -5), new(5, -5), new(5, 5), new(-5, 5), new(-5, -5)])));
        Body walker = AddBody("walker", at: default);

        Walk(walker, new Vector2(4, 4), seconds: 2);

        // 4 * 2 = 8 would be outside the fence, so the body must be held at 5 - 0.3 = 4.7 on both
        // axes.
        AssertIsAt(new Vector2(5 - BodyRadius), walker);
    }

    /// <summary>
    /// The cow is a Wall component put on the People layer, so the case with Walls shows that the
    /// layer decides and not the component's type.
    /// </summary>
    [Theory]
    [InlineData(BodyLayers.People, true)]
    [InlineData(BodyLayers.Walls, false)]
    public void Body_is_stopped_only_by_layers_it_collides_with(BodyLayers collidesWith, bool isStopped)
    {
        var walker = new Body(new Shape.Circle(BodyRadius)) { CollidesWith = collidesWith };

        Assert.Equal(isStopped, IsStoppedByCow(walker));
    }

    /// <summary>
    /// Uses the same CollidesWith that stops the walker in the theory above, so the different
    /// result can come from IgnoresObstacles alone.
    /// </summary>
    [Fact]
    public void Body_that_ignores_obstacles_is_not_stopped() =>
        Assert.False(IsStoppedByCow(new Body(new Shape.Circle(BodyRadius)) { CollidesWith = BodyLayers.People, IgnoresObstacles = true }));

    [Fact]
    public void Body_given_a_new_position_is_there_at_once_and_walks_on_from_there()
    {
        Body walker = AddBody("walker", at: default);
        Walk(walker, new Vector2(1, 0), seconds: 1);

        walker.Object.Position = new(50, 0, 0);
        _testStage.Step();
        Assert.InRange(walker.Object.Position.X, 50, 50.03f); // the walker still has a velocity

        Walk(walker, new Vector2(1, 0), seconds: 1);
        AssertIsAt(new Vector2(51, 0), walker);
    }

    [Fact]
    public void Resting_body_placed_inside_a_wall_is_pushed_out()
    {
        const float wallX = 4.5f;
        AddWall(wallX);
        Body sleeper = AddBody("sleeper", at: default);
        _testStage.Play(seconds: 1);

        // The center is now exactly on the wall's left face. The body has no velocity, so the way
        // out to x = 4.2 must come from resolving the overlap.
        sleeper.Object.Position = new(wallX, 0, 0);
        _testStage.Play(seconds: 1);

        AssertIsAt(new Vector2(wallX - BodyRadius, 0), sleeper);
    }

    /// <summary>Physics runs at 50 steps per second, rendering here at 60 frames.</summary>
    [Fact]
    public void Walking_body_moves_evenly_in_every_frame()
    {
        const float speed = 3;
        Body walker = AddBody("walker", at: default);
        // Walk leaves the last velocity set, so the body goes on by itself in the measured frames
        // below.
        Walk(walker, new Vector2(speed, 0), seconds: 0.5f);

        for (int frame = 0; frame < 20; frame++)
        {
            float before = walker.Object.Position.X;
            _testStage.Step();
            // A physics step moves the body 3 / 50 = 0.06, but a frame must show 3 / 60 = 0.05.
            // Showing raw physics positions would give 0.06 in most frames and 0 in about one of
            // six, which this tolerance rejects.
            Assert.Equal(speed / 60, walker.Object.Position.X - before, 0.001f);
        }
    }

    [Fact]
    public void Standing_body_keeps_its_exact_position()
    {
        var position = new Vector3(7.3f, 0.1f, 0);
        Body sleeper = AddBody("sleeper", at: new(position.X, position.Y));

        for (int frame = 0; frame < 20; frame++)
        {
            _testStage.Step();
            // Compared without tolerance, so even a tiny drift or rounding of the position fails.
            Assert.Equal(position, sleeper.Object.Position);
        }
    }

    [Fact]
    public void Trigger_reports_bodies_that_are_placed_inside_or_walk_in()
    {
        AddTrigger(at: new(2, 0));
        Body walker = AddBody("walker", at: default);
        AddBody("sleeper", at: new(2, 0));

        Walk(walker, new Vector2(2, 0), seconds: 1);

        // The sleeper is inside from the start. The trigger begins at x = 1.5, so the walker's
        // edge reaches it at x = 1.2, after about 0.6 seconds.
        Assert.Equal(["sleeper entered", "walker entered"], _events);
    }

    [Fact]
    public void Trigger_reports_bodies_that_walk_out_or_are_destroyed()
    {
        AddTrigger(at: default);
        Body walker = AddBody("walker", at: default), ghost = AddBody("ghost", at: new(0.1f, 0));
        // One frame as long as a physics step lets the trigger notice both bodies. Their entries
        // are then cleared, so that the list holds nothing but exits.
        _testStage.Step(Stage.FixedSeconds);
        _events.Clear();

        // The walker is out once its center passes 0.5 + 0.3 = 0.8, well before it ends at 2.
        Walk(walker, new Vector2(2, 0), seconds: 1);
        ghost.Object.Destroy();
        _testStage.Step();

        Assert.Equal(["walker exited", "ghost exited"], _events);
    }

    [Fact]
    public void Deactivated_trigger_reports_that_its_bodies_exit()
    {
        Trigger door = AddTrigger(at: default);
        AddBody("sleeper", at: default);
        _testStage.Step(Stage.FixedSeconds);

        door.Object.IsActive = false;

        // There is no step after the deactivation, so the exit must be reported while IsActive is
        // being set.
        Assert.Equal(["sleeper entered", "sleeper exited"], _events);
    }

    [Fact]
    public void Trigger_destroyed_by_its_listener_reports_no_other_body()
    {
        Trigger door = AddTrigger(at: default);
        // This runs after the recording listener that AddTrigger subscribed, so "first entered" is
        // already in the list when the trigger goes. Destroying it reports the exit of the first
        // body, and the second must not be reported afterwards.
        door.Entered += _ => door.Object.DestroyNow();
        AddBody("first", at: default);
        AddBody("second", at: default);

        _testStage.Play(seconds: 0.1f);

        Assert.Equal(["first entered", "first exited"], _events);
    }

    [Fact]
    public void Exception_of_a_trigger_listener_is_logged_once_and_other_bodies_are_reported()
    {
        AddTrigger(at: default).Entered += _ => throw new InvalidOperationException("no key");
        AddBody("first", at: default);
        AddBody("second", at: default);

        _testStage.Play(seconds: 0.1f);

        Assert.Equal(["first entered", "second entered"], _events);
        // The listener throws for each of the two bodies, yet Single demands one log line for
        // both.
        Assert.Contains("no key", Assert.Single(_testStage.LoggedErrors).Text);
    }

    [Theory]
    [InlineData(BodyLayers.All, "near villager", "player")]
    [InlineData(BodyLayers.People, "near villager")]
    public void Search_in_a_circle_finds_overlapping_bodies_of_the_given_layers(BodyLayers layers, params string[] expectedNames)
    {
        const float searchRadius = 0.9f;
        // At 1.1 the villager's near edge is at 0.8, inside the radius of 0.9; the far one at 1.3
        // begins at 1.0, outside. Overlap counts, not the center.
        AddBody("near villager", at: new(searchRadius + BodyRadius - 0.1f, 0));
        AddBody("far villager", at: new(searchRadius + BodyRadius + 0.1f, 0));
        AddBody("player", at: default, layer: BodyLayers.Player);

        var found = new List<Body>();
        // No step runs between adding the bodies and this search, so new bodies must be found at
        // once.
        _testStage.Stage.Physics.FindInCircle(center: default, searchRadius, layers, found);

        Assert.Equal(expectedNames, found.Select(body => body.Object.Name));
    }

    /// <summary>
    /// The tolerance of 0.07 lets a body be one physics step off, which is 0.06 at a speed of 3.
    /// </summary>
    private static void AssertIsAt(Vector2 expected, Body body)
    {
        Assert.Equal(expected.X, body.Object.Position.X, 0.07f);
        Assert.Equal(expected.Y, body.Object.Position.Y, 0.07f);
    }

    /// <summary>Adds a high wall whose left side is at this position.</summary>
    private void AddWall(float x) => _testStage.Add("wall").Add(new Wall(new Shape.Box(1, 20, Center: new(x + 0.5f, 0))));

    /// <summary>
    /// Tells whether the walker ended before the cow's center. A stopped one rests at 2 - 0.5 - 0.3
    /// = 1.2, a free one reaches 4. The caller creates the body, so that it can choose the
    /// collision settings.
    /// </summary>
    private bool IsStoppedByCow(Body walker)
    {
        const float cowX = 2;
        _testStage.Add("cow").Add(new Wall(new Shape.Circle(0.5f, Center: new(cowX, 0))) { Layer = BodyLayers.People });
        _testStage.Add("walker").Add(walker);
        Walk(walker, new Vector2(2, 0), seconds: 2);
        return walker.Object.Position.X < cowX;
    }

    private Body AddBody(string name, Vector2 at, BodyLayers layer = BodyLayers.People)
    {
        SceneObject person = _testStage.Add(name);
        person.Position = new Vector3(at, 0);
        return person.Add(new Body(new Shape.Circle(BodyRadius)) { Layer = layer });
    }

    /// <summary>Adds a trigger with sides of 1, which records the bodies that enter and exit.</summary>
    private Trigger AddTrigger(Vector2 at)
    {
        SceneObject triggerObject = _testStage.Add("trigger");
        triggerObject.Position = new Vector3(at, 0);
        Trigger trigger = triggerObject.Add(new Trigger(new Shape.Box(1, 1)));
        trigger.Entered += body => _events.Add($"{body.Object} entered");
        trigger.Exited += body => _events.Add($"{body.Object} exited");
        return trigger;
    }

    /// <summary>
    /// Sets the velocity again before each frame, because a collision takes away the blocked part
    /// of it. Seconds are turned into whole frames at 60 per second, so 0.5 gives 30. The body
    /// keeps its velocity after the last frame.
    /// </summary>
    private void Walk(Body body, Vector2 velocity, float seconds)
    {
        for (int frames = (int)(seconds * 60); frames > 0; frames--)
        {
            body.Velocity = velocity;
            _testStage.Step();
        }
    }
}
