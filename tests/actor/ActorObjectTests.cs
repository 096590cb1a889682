/*
 * Checks the bodies that a PawnPool hands out: their reuse, what a release wipes, walking, action
 * animations, taps and the sensing of others nearby. xUnit makes a new instance of the class for
 * each test, so stage, pool and event list start fresh. The callbacks under test only append a
 * text to the event list, and the tests compare it with what should have happened by then. Tests
 * let time pass by playing or stepping the stage.
 */
using System.Numerics;
using actor;

namespace pawn.tests;

/// <summary>Bodies of characters, which are taken from a pool.</summary>
public sealed class ActorObjectTests : IDisposable
{
    // Points in the world on a body that stands at the origin, and in the speech bubble above it.
    private static readonly Vector2 s_chest = new(0, 2), s_bubble = new(0, 4.7f);

    private readonly TestStage _testStage = new();
    private readonly PawnPool _pool;
    /// <summary>
    /// Compared as a whole, so a missing, an extra and a misplaced event all fail a test.
    /// </summary>
    private readonly List<string> _events = [];

    /// <summary>
    /// The path finder answers at once with the target as the only point of the way, so bodies walk
    /// straight and need no map.
    /// </summary>
    public ActorObjectTests() =>
        _pool = new PawnPool(new PersonPictures(_testStage.Stage), findPath: (_, target, onFound) => onFound([target]));

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Released_bodies_are_reused()
    {
        // Both are taken before either is given back; otherwise the second Get could return the
        // first body. The expected order is first in, first out: a pool that worked as a stack
        // would give second, first.
        ActorObject first = _pool.Get(), second = _pool.Get();
        first.Release();
        second.Release();
        ActorObject[] reusedBodies = [_pool.Get(), _pool.Get()];
        Assert.Equal([first, second], reusedBodies);
    }

    [Fact]
    public void Body_cannot_be_released_twice()
    {
        ActorObject body = _pool.Get();
        body.Release();
        Assert.Throws<InvalidOperationException>(body.Release);
    }

    [Fact]
    public void Released_body_forgets_its_name_its_walk_and_its_click_handlers()
    {
        ActorObject body = _pool.Get();
        body.Object.Name = "Angga";
        body.Events.OnClick += () => _events.Add("tapped");
        // Both callbacks are recorded, as the release must drop the walk silently: neither arrival
        // nor interruption may be reported.
        body.Locomotion.MoveTo(new(5, 0), canInterrupted: true, () => _events.Add("arrived"), () => _events.Add("interrupted"));
        body.Release();
        // Without this the checks below could pass on a body that never had a name, walk or
        // handler.
        Assert.Same(body, _pool.Get());

        body.Events.OnTouch(new Touch(TouchKind.Click, default));
        // At 3.2 units a second, the speed expected in the next test, 5 units take about 1.6
        // seconds. A walk that survived the release would have arrived by now.
        _testStage.Play(seconds: 3);
        Assert.Empty(_events);
        Assert.Equal(("Actor Object", Vector2.Zero), (body.Object.Name, body.Locomotion.Position));
    }

    [Fact]
    public void Body_released_while_frozen_walks_at_its_usual_speed()
    {
        const float unitsPerSecond = 3.2f;
        ActorObject body = _pool.Get();
        // Nothing unfreezes the body: the release has to.
        body.Locomotion.Freeze();
        body.Release();
        Assert.Same(body, _pool.Get());

        body.Locomotion.Move(Vector2.UnitX);
        _testStage.Play(seconds: 1);
        Assert.Equal(unitsPerSecond, body.Locomotion.Position.X, 0.1f);
    }

    [Fact]
    public void Action_animation_lasts_a_second()
    {
        // The end is caught between two checks, at 0.9 and at 1.1 seconds.
        _pool.Get().Animation.PlayActionAnimation(() => _events.Add("done"));
        _testStage.Play(seconds: 0.9f);
        Assert.Empty(_events);

        _testStage.Play(seconds: 0.2f);
        Assert.Equal(["done"], _events);
    }

    [Fact]
    public void New_action_animation_replaces_the_running_one()
    {
        ActorObject actor = _pool.Get();
        actor.Animation.PlayActionAnimation(() => _events.Add("first done"));
        _testStage.Play(seconds: 0.5f);
        actor.Animation.PlayActionAnimation(() => _events.Add("second done"));
        // 1.4 seconds after the start. The first animation would have ended at 1.0 and the second
        // ends at 1.5, so an empty list shows that the replaced one never reports its end.
        _testStage.Play(seconds: 0.9f);
        Assert.Empty(_events);

        _testStage.Play(seconds: 0.2f);
        Assert.Equal(["second done"], _events);
    }

    [Fact]
    public void Actor_cannot_walk_during_an_action()
    {
        ActorObject actor = _pool.Get();
        actor.Animation.PlayActionAnimation(null);
        actor.Locomotion.Move(Vector2.UnitX);
        _testStage.Play(seconds: 0.9f);
        Assert.Equal(Vector2.Zero, actor.Locomotion.Position);
    }

    [Fact]
    public void Actor_hidden_during_an_action_can_walk_afterwards()
    {
        ActorObject actor = _pool.Get();
        actor.Animation.PlayActionAnimation(null);
        // Hiding the body has to end the action, as no time passes before the walk begins.
        actor.Object.IsActive = false;
        actor.Object.IsActive = true;

        actor.Locomotion.Move(Vector2.UnitX);

        // Read before the stage plays on, so the action cannot simply have run out.
        Assert.Equal(Vector2.UnitX, actor.Locomotion.Velocity);
    }

    [Fact]
    public void Tap_on_an_actor_without_click_handlers_reaches_the_object_behind()
    {
        AddActorInFrontOfGround();
        Tap(s_chest);
        Assert.Equal(["ground tapped"], _events);
    }

    [Fact]
    public void Tap_on_an_actor_with_a_click_handler_reaches_only_that()
    {
        AddActorInFrontOfGround().Events.OnClick += () => _events.Add("actor tapped");
        Tap(s_chest);
        Assert.Equal(["actor tapped"], _events);
    }

    [Fact]
    public void Tap_on_an_open_speech_bubble_counts_as_a_tap_on_the_actor()
    {
        ActorObject actor = AddActorInFrontOfGround();
        actor.Events.OnClick += () => _events.Add("actor tapped");
        Tap(s_bubble);
        Assert.Equal(["ground tapped"], _events); // there is no bubble yet

        actor.Emoticon.Show();
        // The earlier tap stays in the list, so the next check expects both.
        _testStage.Step();
        Tap(s_bubble);
        Assert.Equal(["ground tapped", "actor tapped"], _events);
    }

    [Fact]
    public void Player_character_detects_villagers_within_two_and_a_half_units()
    {
        AddProximitySensor();
        // Two distances lie within the limit of 2.5 and one beyond it.
        AddActor("Angga", distance: 1);
        AddActor("Tiara", distance: 2.1f);
        AddActor("Mama", distance: 3);
        _testStage.Play(seconds: 0.1f);
        Assert.Equal(["Angga near", "Tiara near"], _events);
    }

    [Fact]
    public void Villager_leaves_the_player_character_only_at_a_larger_distance()
    {
        AddProximitySensor();
        ActorObject angga = AddActor("Angga", distance: 2);
        // Each pass checks first and moves her afterwards: near at 2, still near at 2.9, and gone
        // only in the check after the loop, at 9. Without the gap between the two limits, somebody
        // at the edge would come and go again and again.
        foreach (float distance in (float[])[2.9f, 9])
        {
            _testStage.Play(seconds: 0.1f);
            Assert.Equal(["Angga near"], _events);
            angga.Locomotion.Position = new Vector2(distance, 0);
        }
        _testStage.Play(seconds: 0.1f);
        Assert.Equal(["Angga near", "Angga gone"], _events);
    }

    [Fact]
    public void Destroyed_villager_does_not_leave_the_player_character()
    {
        AddProximitySensor();
        ActorObject angga = AddActor("Angga", distance: 2);
        _testStage.Play(seconds: 0.1f);
        // Destroyed at distance 2, well within reach, so only the destruction could cause a
        // report.
        angga.Object.DestroyNow();
        _testStage.Play(seconds: 0.1f);
        Assert.Equal(["Angga near"], _events);
    }

    private void AddProximitySensor()
    {
        RaycastHandler sensor = _testStage.Add("player").Add(new RaycastHandler());
        // The tests rely on a scene object being written as its name.
        sensor.OnOtherColliderEnter += body => _events.Add($"{body.Object} near");
        sensor.OnOtherColliderExit += body => _events.Add($"{body.Object} gone");
    }

    private ActorObject AddActor(string name, float distance)
    {
        ActorObject body = _pool.Get();
        body.Object.Name = name;
        body.Locomotion.Position = new Vector2(distance, 0);
        return body;
    }

    private ActorObject AddActorInFrontOfGround()
    {
        // Tap needs a camera to turn points of the world into pixels.
        _testStage.Add("camera").Add(new Camera());
        SceneObject ground = _testStage.Add("ground");
        ground.Add(new Sprite { Layer = Layer.Ground, TouchShape = new Shape.Box(99, 99) });
        ground.Add(new EventHandler()).OnClick += () => _events.Add("ground tapped");
        return _pool.Get();
    }

    private void Tap(Vector2 point)
    {
        // Must come before ToPixels, which reads the view.
        _testStage.Step(); // positions the camera
        new InputSimulator(_testStage).PointAt(_testStage.Stage.World.View.ToPixels(point)).Press().Release();
    }
}
