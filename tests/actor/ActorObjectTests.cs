using System.Numerics;
using actor;
using engine.tests;

namespace pawn.tests;

public sealed class ActorObjectTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly PawnPool _pool;
    private readonly List<string> _told = [];

    public ActorObjectTests() => _pool = new PawnPool(new PersonPictures(_quiet.Stage), findPath: (_, target, answer) => answer([target]));

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Released_body_is_reset_and_reused()
    {
        ActorObject first = _pool.Get(), second = _pool.Get();
        first.Object.Name = "Angga";
        first.Events.OnClick += () => _told.Add("tapped");
        first.Locomotion.MoveTo(new(5, 0), canInterrupted: true, () => _told.Add("there"), () => _told.Add("over"));
        first.Locomotion.Freeze();

        first.Release();
        second.Release();
        Assert.Throws<InvalidOperationException>(first.Release);
        Assert.Equal([first, second], [_pool.Get(), _pool.Get()]);

        first.Events.OnTouch(new Touch(TouchKind.Click, default));
        _quiet.Play(seconds: 3);
        Assert.Empty(_told);
        Assert.Equal(("Actor Object", Vector2.Zero), (first.Object.Name, first.Locomotion.Position));

        first.Locomotion.Move(Vector2.UnitX);
        _quiet.Play(seconds: 1);
        Assert.Equal(3.2f, first.Locomotion.Position.X, 0.1f);
    }

    [Fact]
    public void Action_animation_lasts_a_second_and_blocks_walking()
    {
        ActorObject she = _pool.Get();
        she.Animation.PlayActionAnimation(() => _told.Add("never"));
        _quiet.Play(seconds: 0.5f);
        she.Animation.PlayActionAnimation(() => _told.Add("done"));

        she.Locomotion.Move(Vector2.UnitX);
        _quiet.Play(seconds: 0.9f);
        Assert.Empty(_told);
        _quiet.Play(seconds: 0.2f);
        Assert.Equal(["done"], _told);
        Assert.Equal(Vector2.Zero, she.Locomotion.Position);
    }

    [Fact]
    public void Actor_hidden_during_an_action_can_walk_afterwards()
    {
        ActorObject she = _pool.Get();
        she.Animation.PlayActionAnimation(null);
        she.Object.IsActive = false;
        she.Object.IsActive = true;

        she.Locomotion.Move(Vector2.UnitX);

        Assert.Equal(Vector2.UnitX, she.Locomotion.Velocity);
    }

    [Fact]
    public void Tap_reaches_an_actor_with_click_handlers_and_else_the_object_behind()
    {
        _quiet.Add("camera").Add(new Camera());
        SceneObject ground = _quiet.Add("ground");
        ground.Add(new Sprite { Layer = Layer.Ground, TouchShape = new Shape.Box(99, 99) });
        ground.Add(new EventHandler()).OnClick += () => _told.Add("ground");
        ActorObject she = _pool.Get();
        var hand = new Hand(_quiet);
        _quiet.Step();

        hand.PointAt(_quiet.Stage.World.View.ToPixels(new Vector2(0, 2))).Press().Release();
        she.Events.OnClick += () => _told.Add("actor");
        hand.Press().Release();
        hand.PointAt(_quiet.Stage.World.View.ToPixels(new Vector2(0, 4.7f))).Press().Release();
        she.Emoticon.Show();
        _quiet.Step();
        hand.Press().Release(); // the speech bubble belongs to the actor

        Assert.Equal(["ground", "actor", "ground", "actor"], _told);
    }

    [Fact]
    public void Player_character_detects_villagers_that_come_near_and_leave()
    {
        RaycastHandler player = _quiet.Add("player").Add(new RaycastHandler());
        player.OnOtherColliderEnter += body => _told.Add($"+{body.Object}");
        player.OnOtherColliderExit += body => _told.Add($"-{body.Object}");
        ActorObject angga = AddActor("Angga", 1), tiara = AddActor("Tiara", 2), reza = AddActor("Reza", 2.1f);
        AddActor("Mama", 3);
        _quiet.Play(seconds: 0.1f);
        reza.Locomotion.Position = new Vector2(2.9f, 0); // leaving takes a larger distance
        _quiet.Play(seconds: 0.1f);
        Assert.Equal(["+Angga", "+Tiara", "+Reza"], _told);

        _told.Clear();
        reza.Object.DestroyNow();
        angga.Locomotion.Position = tiara.Locomotion.Position = new Vector2(9, 0);
        _quiet.Play(seconds: 0.1f);
        Assert.Equal(["-Tiara", "-Angga"], _told);
    }

    private ActorObject AddActor(string name, float x)
    {
        ActorObject body = _pool.Get();
        body.Object.Name = name;
        body.Locomotion.Position = new Vector2(x, 0);
        return body;
    }
}
