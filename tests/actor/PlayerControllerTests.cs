/*
 * Checks PlayerController.WalkTo in a room of five by three cells. The constructor boots the game,
 * removes the main menu and puts the player character at the bed. StartAction gives WalkTo two
 * callbacks that write to _events, one for the action done and one for a walk that ended before
 * it. The tests let the stage run and compare that list, so both the entries and their order
 * count.
 */
using System.Numerics;
using core;
using flows;
using pawn;

namespace actor.tests;

/// <summary>The player character walks to something in a small room and uses it.</summary>
public sealed class PlayerControllerTests : IDisposable
{
    // Distance at which something can be used.
    private const float Reach = 0.87f;

    private static readonly Vector2 s_bed = new(0.5f, 0.5f), s_stove = new(4.5f, 0.5f), s_besideStove = new(4.5f, 1);

    // Behind the wall.
    private static readonly Vector2 s_clock = new(4.5f, 2.9f);

    private readonly TestStage _testStage = new();
    private readonly List<string> _events = [];
    private readonly PlayerController _player;

    public PlayerControllerTests()
    {
        // The order matters: the menu can only be unloaded once it has loaded, which the usable
        // "newGame" shows, and GLOBAL.PersonPictures is read after booting.
        Booting.Start(_testStage.Stage);
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        _testStage.Stage.Scenes.Single(static scene => scene.Name == "MainMenu").Unload(); // the menu would take the keys
        SystemLocator.InputService.Enable();

        // A table stands between bed and stove, and a wall along the top.
        PathGrid room = PathGridSerializer.Read(
            """{"cell":1,"px":0,"py":0,"sizeX":5,"sizeY":3,"n":"0.0.-1.0.0.0.0.0.0.0.-1.-1.-1.-1.-1"}""");
        // The grid above lists its rows from y 0 upwards. The -1 in the first row blocks x 2 to 3
        // on the straight line from bed to stove, and the last row is blocked throughout.
        SceneObject body = _testStage.Add("Player");
        _player = body.Add(new PlayerController(body.Add(new ActorObject(GLOBAL.PersonPictures, room.FindPath))));
        _player.Position = s_bed;
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Action_within_reach_is_done_at_once()
    {
        StartAction("wake", s_bed - new Vector2(0.5f, 0));

        Assert.Equal(["wake"], _events);
        Assert.Equal((s_bed, FaceDirection.Left), (_player.Position, _player.FaceDirection));
    }

    [Fact]
    public void Player_character_walks_around_the_table_to_a_distant_target()
    {
        StartAction("soup", s_stove);
        float maxY = 0;
        while (_events.Count == 0)
        {
            _testStage.Step();
            // The table reaches up to y 1 and both ends of the walk lie at 0.5, so only a detour
            // through the middle row goes above 1.
            maxY = MathF.Max(maxY, _player.Position.Y);
        }
        Assert.True(maxY > 1, "The player character has walked through the table.");
        Assert.Equal(["soup"], _events);
    }

    [Fact]
    public void Distant_action_is_done_after_the_walk_and_its_animation()
    {
        StartAction("soup", s_stove, playAction: true);
        while (Vector2.Distance(_player.Position, s_stove) > Reach) _testStage.Step();
        _testStage.Play(seconds: 0.9f); // the animation takes a second
        Assert.Empty(_events);

        _testStage.Play(seconds: 0.2f);
        Assert.Equal(["soup"], _events);
    }

    [Fact]
    public void Action_at_an_unreachable_point_is_done_from_the_end_of_the_path()
    {
        // The free cells end at y 2, which leaves at least 0.9 to the clock at 2.9, just more than
        // Reach. The walk therefore ends too early, its callback runs first, and the action
        // follows all the same.
        StartAction("clock", s_clock);
        _testStage.Play(seconds: 5);

        Assert.Equal(["walk to clock ended", "clock"], _events);
    }

    [Fact]
    public void Steering_cancels_the_pending_action()
    {
        StartAction("soup", s_stove);
        _testStage.Play(seconds: 0.5f);
        _testStage.Stage.Input.KeyDown(Key.A);
        _testStage.Play(seconds: 0.5f);
        _testStage.Stage.Input.KeyUp(Key.A);
        _player.Position = s_stove;
        _testStage.Play(seconds: 0.5f);

        Assert.Equal(["walk to soup ended"], _events);
    }

    [Fact]
    public void Stopped_walk_drops_the_pending_action()
    {
        StartAction("soup", s_stove);
        _testStage.Play(seconds: 0.5f);
        // Unlike steering, Stop leads to neither callback, so the list stays empty even beside the
        // stove.
        _player.Locomotion.Stop();
        _testStage.Play(seconds: 0.5f);
        _player.Position = s_stove;
        _testStage.Play(seconds: 0.5f);

        Assert.Empty(_events);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void New_action_replaces_the_pending_one(bool isWithinReach)
    {
        StartAction("soup", s_stove);
        _testStage.Play(seconds: 0.1f);
        // The bed is still within reach after 0.1 seconds, so there the tea is done at once; the
        // other point needs a walk. Five seconds are enough for the soup to show up if it were
        // still pending.
        StartAction("tea", isWithinReach ? s_bed : s_besideStove);
        _testStage.Play(seconds: 5);

        Assert.Equal(["walk to soup ended", "tea"], _events);
    }

    [Fact]
    public void Villager_is_notified_when_the_player_character_comes_near_and_leaves()
    {
        SceneObject indra = _testStage.Add("Indra");
        indra.Position = new Vector3(s_stove, 0);
        pawn.EventHandler events = indra.Add(new ActorObject(GLOBAL.PersonPictures, static (_, _, _) => { })).Events;
        events.OnCollisionEnterEvent += () => _events.Add("near");
        events.OnCollisionExitEvent += () => _events.Add("gone");

        foreach (Vector2 position in (Vector2[])[s_bed, s_stove, s_bed])
        {
            _player.Position = position;
            _testStage.Play(seconds: 0.1f);
        }

        Assert.Equal(["near", "gone"], _events);
    }

    /// <summary>
    /// Starts an action, which adds its name to the events when it is done, and "walk to NAME ended" if its walk ends before that.
    /// </summary>
    private void StartAction(string name, Vector2 position, bool playAction = false) =>
        _player.WalkTo(position, () => _events.Add(name), () => _events.Add($"walk to {name} ended"), playAction, Reach);
}
