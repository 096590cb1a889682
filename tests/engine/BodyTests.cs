using System.Numerics;

namespace engine.tests;

public sealed class BodyTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly List<string> _events = [];

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void A_body_walks_with_its_velocity_and_glides_along_a_wall()
    {
        _testStage.Add("wall").Add(new Wall(new Shape.Box(1, 20, new(5, 0))));
        Body walker = AddBody("walker", at: new(0, 0));

        Walk(walker, new Vector2(3, 1), seconds: 1);
        Assert.Equal(3, walker.Object.Position.X, 0.07f);

        Walk(walker, new Vector2(3, 1), seconds: 2);
        Assert.Equal(4.2f, walker.Object.Position.X, 0.05f); // 0.3 before the wall's face
        Assert.Equal(3, walker.Object.Position.Y, 0.07f);
        Assert.Equal(0, walker.Velocity.X, 0.01f);
    }

    [Fact]
    public void Body_stays_inside_a_fence_and_does_not_get_stuck_in_an_inner_corner()
    {
        _testStage.Add("fence").Add(new Wall(new Shape.Line([new(-5, -5), new(5, -5), new(5, 5), new(-5, 5), new(-5, -5)])));
        _testStage.Add("house").Add(new Wall(new Shape.Polygon([new(1, 1), new(4, 1), new(4, 2), new(2, 2), new(2, 4), new(1, 4)])));
        Body walker = AddBody("walker", at: new(3, 3));

        Walk(walker, new Vector2(-4, -4), seconds: 1);
        Assert.Equal(2.3f, walker.Object.Position.X, 0.05f);
        Assert.Equal(2.3f, walker.Object.Position.Y, 0.05f);

        Walk(walker, new Vector2(4, 4), seconds: 2);
        Assert.Equal(4.7f, walker.Object.Position.X, 0.05f);
    }

    [Theory]
    [InlineData(BodyLayers.Walls, false, false)]
    [InlineData(BodyLayers.People, false, true)]
    [InlineData(BodyLayers.People, true, false)]
    public void Body_is_stopped_only_by_layers_it_collides_with(BodyLayers collidesWith, bool ignoresObstacles, bool isStopped)
    {
        _testStage.Add("cow").Add(new Wall(new Shape.Circle(0.5f, Center: new(2, 0))) { Layer = BodyLayers.People });
        var body = new Body(new Shape.Circle(0.3f)) { CollidesWith = collidesWith, IgnoresObstacles = ignoresObstacles };
        Body walker = _testStage.Add("walker").Add(body);

        Walk(walker, new Vector2(2, 0), seconds: 2);

        Assert.Equal(isStopped, walker.Object.Position.X < 2);
    }

    [Fact]
    public void Body_given_a_new_position_is_there_at_once_and_walks_on_from_there()
    {
        Body walker = AddBody("walker", at: new(0, 0));
        Walk(walker, new Vector2(1, 0), seconds: 1);

        walker.Object.Position = new(50, 0, 0);
        _testStage.Step();
        Assert.InRange(walker.Object.Position.X, 50, 50.03f);

        Walk(walker, new Vector2(1, 0), seconds: 1);
        Assert.Equal(51, walker.Object.Position.X, 0.05f);
    }

    [Fact]
    public void Resting_body_placed_inside_a_wall_is_pushed_out()
    {
        _testStage.Add("wall").Add(new Wall(new Shape.Box(1, 20, new(5, 0))));
        Body sleeper = AddBody("sleeper", at: new(0, 0));
        _testStage.Play(seconds: 1);

        sleeper.Object.Position = new(4.5f, 0, 0);
        _testStage.Play(seconds: 1);

        Assert.Equal(4.2f, sleeper.Object.Position.X, 0.05f);
    }

    // Physics runs at 50 steps per second, rendering here at 60 frames.
    [Fact]
    public void Walking_body_moves_evenly_in_every_frame()
    {
        Body walker = AddBody("walker", at: new(0, 0));
        Walk(walker, new Vector2(3, 0), seconds: 0.5f);

        for (int frame = 0; frame < 20; frame++)
        {
            float before = walker.Object.Position.X;
            _testStage.Step();
            Assert.Equal(0.05f, walker.Object.Position.X - before, 0.001f);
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
            Assert.Equal(position, sleeper.Object.Position);
        }
    }

    [Fact]
    public void Trigger_reports_entering_and_leaving_also_when_the_body_or_the_trigger_disappears()
    {
        Trigger door = AddTrigger(at: new(2, 0));
        Body walker = AddBody("walker", at: new(0, 0)), sleeper = AddBody("sleeper", at: new(2, 0));
        Body ghost = AddBody("ghost", at: new(2.1f, 0));
        Walk(walker, new Vector2(2, 0), seconds: 1);
        Assert.Equal(["+sleeper", "+ghost", "+walker"], _events);

        _events.Clear();
        Walk(walker, new Vector2(2, 0), seconds: 1);
        ghost.Object.Destroy();
        _testStage.Step();
        door.Object.IsActive = false;
        Assert.Equal(["-walker", "-ghost", "-sleeper"], _events);
    }

    [Fact]
    public void Trigger_handler_may_destroy_the_trigger_or_throw()
    {
        Trigger door = AddTrigger(at: default);
        door.Entered += _ => door.Object.DestroyNow();
        AddTrigger(at: default).Entered += _ => throw new InvalidOperationException("no key");
        AddBody("first", at: default);
        AddBody("second", at: default);

        _testStage.Play(seconds: 0.1f);

        Assert.Equal(["+first", "-first", "+first", "+second"], _events);
        Assert.Contains("no key", Assert.Single(_testStage.LoggedErrors).Text);
    }

    [Fact]
    public void Search_in_a_circle_finds_overlapping_bodies_of_the_given_layers()
    {
        Body near = AddBody("near", at: new(1.1f, 0)), player = AddBody("player", at: default, layer: BodyLayers.Player);
        AddBody("far", at: new(1.3f, 0));
        var found = new List<Body>();

        _testStage.Stage.Physics.FindInCircle(default, 0.87f, BodyLayers.All, found);
        Assert.Equal([near, player], found);

        _testStage.Stage.Physics.FindInCircle(default, 0.87f, BodyLayers.People, found);
        Assert.Equal([near], found);
    }

    private Body AddBody(string name, Vector2 at, BodyLayers layer = BodyLayers.People)
    {
        SceneObject person = _testStage.Add(name);
        person.Position = new Vector3(at, 0);
        return person.Add(new Body(new Shape.Circle(0.3f)) { Layer = layer });
    }

    private Trigger AddTrigger(Vector2 at)
    {
        SceneObject triggerObject = _testStage.Add("trigger");
        triggerObject.Position = new Vector3(at, 0);
        Trigger trigger = triggerObject.Add(new Trigger(new Shape.Box(1, 1)));
        trigger.Entered += body => _events.Add($"+{body.Object}");
        trigger.Exited += body => _events.Add($"-{body.Object}");
        return trigger;
    }

    private void Walk(Body body, Vector2 velocity, float seconds)
    {
        for (int frames = (int)(seconds * 60); frames > 0; frames--)
        {
            body.Velocity = velocity;
            _testStage.Step();
        }
    }
}
