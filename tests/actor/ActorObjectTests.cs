using System.Numerics;
using actor;
using engine.tests;

namespace pawn.tests;

public sealed class ActorObjectTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly PawnPool _pool;
    private readonly List<string> _events = [];

    public ActorObjectTests() =>
        _pool = new PawnPool(new PersonPictures(_testStage.Stage), findPath: (_, target, onFound) => onFound([target]));

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Released_body_is_reset_and_reused()
    {
        ActorObject first = _pool.Get(), second = _pool.Get();
        first.Object.Name = "Angga";
        first.Events.OnClick += () => _events.Add("tapped");
        first.Locomotion.MoveTo(new(5, 0), canInterrupted: true, () => _events.Add("there"), () => _events.Add("over"));
        first.Locomotion.Freeze();

        first.Release();
        second.Release();
        Assert.Throws<InvalidOperationException>(first.Release);
        Assert.Equal([first, second], [_pool.Get(), _pool.Get()]);

        first.Events.OnTouch(new Touch(TouchKind.Click, default));
        _testStage.Play(seconds: 3);
        Assert.Empty(_events);
        Assert.Equal(("Actor Object", Vector2.Zero), (first.Object.Name, first.Locomotion.Position));

        first.Locomotion.Move(Vector2.UnitX);
        _testStage.Play(seconds: 1);
        Assert.Equal(3.2f, first.Locomotion.Position.X, 0.1f);
    }

    [Fact]
    public void Action_animation_lasts_a_second_and_blocks_walking()
    {
        ActorObject actor = _pool.Get();
        actor.Animation.PlayActionAnimation(() => _events.Add("never"));
        _testStage.Play(seconds: 0.5f);
        actor.Animation.PlayActionAnimation(() => _events.Add("done"));

        actor.Locomotion.Move(Vector2.UnitX);
        _testStage.Play(seconds: 0.9f);
        Assert.Empty(_events);
        _testStage.Play(seconds: 0.2f);
        Assert.Equal(["done"], _events);
        Assert.Equal(Vector2.Zero, actor.Locomotion.Position);
    }

    [Fact]
    public void Actor_hidden_during_an_action_can_walk_afterwards()
    {
        ActorObject actor = _pool.Get();
        actor.Animation.PlayActionAnimation(null);
        actor.Object.IsActive = false;
        actor.Object.IsActive = true;

        actor.Locomotion.Move(Vector2.UnitX);

        Assert.Equal(Vector2.UnitX, actor.Locomotion.Velocity);
    }

    [Fact]
    public void Tap_reaches_an_actor_with_click_handlers_and_else_the_object_behind()
    {
        _testStage.Add("camera").Add(new Camera());
        SceneObject ground = _testStage.Add("ground");
        ground.Add(new Sprite { Layer = Layer.Ground, TouchShape = new Shape.Box(99, 99) });
        ground.Add(new EventHandler()).OnClick += () => _events.Add("ground");
        ActorObject actor = _pool.Get();
        var input = new InputSimulator(_testStage);
        _testStage.Step();

        input.PointAt(_testStage.Stage.World.View.ToPixels(new Vector2(0, 2))).Press().Release();
        actor.Events.OnClick += () => _events.Add("actor");
        input.Press().Release();
        input.PointAt(_testStage.Stage.World.View.ToPixels(new Vector2(0, 4.7f))).Press().Release();
        actor.Emoticon.Show();
        _testStage.Step();
        input.Press().Release(); // the speech bubble belongs to the actor

        Assert.Equal(["ground", "actor", "ground", "actor"], _events);
    }

    [Fact]
    public void Player_character_detects_villagers_that_come_near_and_leave()
    {
        RaycastHandler player = _testStage.Add("player").Add(new RaycastHandler());
        player.OnOtherColliderEnter += body => _events.Add($"+{body.Object}");
        player.OnOtherColliderExit += body => _events.Add($"-{body.Object}");
        ActorObject angga = AddActor("Angga", 1), tiara = AddActor("Tiara", 2), reza = AddActor("Reza", 2.1f);
        AddActor("Mama", 3);
        _testStage.Play(seconds: 0.1f);
        reza.Locomotion.Position = new Vector2(2.9f, 0); // leaving takes a larger distance
        _testStage.Play(seconds: 0.1f);
        Assert.Equal(["+Angga", "+Tiara", "+Reza"], _events);

        _events.Clear();
        reza.Object.DestroyNow();
        angga.Locomotion.Position = tiara.Locomotion.Position = new Vector2(9, 0);
        _testStage.Play(seconds: 0.1f);
        Assert.Equal(["-Tiara", "-Angga"], _events);
    }

    private ActorObject AddActor(string name, float x)
    {
        ActorObject body = _pool.Get();
        body.Object.Name = name;
        body.Locomotion.Position = new Vector2(x, 0);
        return body;
    }
}
