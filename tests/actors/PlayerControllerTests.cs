/*
 * Checks how PlayerController carries out what it is asked to do at a place: at once, after a
 * walk, or not at all. The constructor boots the game, clears away the menu and sets the player
 * character at the bed. Ask passes WalkTo one callback for the deed and one for a walk that ends
 * without it; both write to _diary, which the tests compare after the stage has played.
 */
using System.Numerics;
using core;
using engine.tests;
using flows;
using pawn;

namespace actor.tests;

public sealed class PlayerControllerTests : IDisposable
{
    private static readonly Vector2 Bed = new(0.5f, 0.5f), Stove = new(4.5f, 0.5f);

    private readonly QuietStage _quiet = new();
    private readonly List<string> _diary = [];
    private readonly PlayerController _player;

    public PlayerControllerTests()
    {
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        _quiet.Stage.Scenes.Single(static scene => scene.Name == "MainMenu").Unload(); // the keys would work there
        SystemLocator.InputService.Enable();

        // A table stands between bed and stove, and a wall along the top.
        PathGrid room = PathGridSerializer.Read(
            """{"cell":1,"px":0,"py":0,"sizeX":5,"sizeY":3,"n":"0.0.-1.0.0.0.0.0.0.0.-1.-1.-1.-1.-1"}""");
        SceneObject body = _quiet.Add("Player");
        _player = body.Add(new PlayerController(body.Add(new ActorObject(GLOBAL.People, room.FindPath))));
        _player.Position = Bed;
    }

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void She_does_at_once_what_she_stands_beside()
    {
        // 0.5 to the left is within the stop distance of 0.87, so the deed is done before WalkTo
        // returns and no frame is needed. She keeps her place and only turns.
        Ask("wake", Bed - new Vector2(0.5f, 0));

        Assert.Equal(["wake"], _diary);
        Assert.Equal((Bed, FaceDirection.Left), (_player.Position, _player.FaceDirection));
    }

    [Fact]
    public void She_walks_around_the_table_and_her_hands_are_busy_before_the_soup_is_done()
    {
        Ask("soup", Stove, playAction: true);
        float highest = 0;
        // Ends on arrival, so the times below count from there: nothing after 0.9 seconds, the
        // soup after 1.1.
        while (Vector2.Distance(_player.Position, Stove) > 0.87f)
        {
            _quiet.Step();
            highest = MathF.Max(highest, _player.Position.Y);
        }
        Assert.True(highest > 1, "She has walked through the table.");

        _quiet.Play(seconds: 0.9f);
        Assert.Empty(_diary);
        _quiet.Play(seconds: 0.2f);
        Assert.Equal(["soup"], _diary);
    }

    [Fact]
    public void Where_the_way_ends_too_early_she_does_it_from_there()
    {
        Ask("clock", new Vector2(4.5f, 2.9f));
        _quiet.Play(seconds: 5);

        Assert.Equal(["no clock", "clock"], _diary); // first whatever waits for her walk is put right again
    }

    [Fact]
    public void Steering_her_away_ends_what_she_was_about_to_do()
    {
        Ask("soup", Stove);
        _quiet.Play(seconds: 0.5f);
        _quiet.Stage.Input.KeyDown(Key.A);
        _quiet.Play(seconds: 0.5f);
        _quiet.Stage.Input.KeyUp(Key.A);
        // Places her within reach, where a request that had outlived the steering would be carried
        // out.
        _player.Position = Stove;
        _quiet.Play(seconds: 0.5f);

        Assert.Equal(["no soup"], _diary);
    }

    [Fact]
    public void Stopped_on_her_way_she_does_not_remember_it_when_she_passes_by()
    {
        Ask("soup", Stove);
        _quiet.Play(seconds: 0.5f);
        _player.Locomotion.Stop();
        _quiet.Play(seconds: 0.5f);
        _player.Position = Stove;
        _quiet.Play(seconds: 0.5f);

        Assert.Empty(_diary);
    }

    [Theory]
    [InlineData(4.5f)]
    [InlineData(0.5f)] // right beside her
    public void Asked_for_something_else_she_does_only_that_and_only_once(float kettle)
    {
        Ask("soup", Stove);
        _quiet.Play(seconds: 0.1f);
        // With x 0.5 the target is 0.5 above the bed and within reach; with 4.5 she has to walk.
        // The old request ends first in both cases, and five seconds would show it if it came
        // back.
        Ask("tea", new Vector2(kettle, 1));
        _quiet.Play(seconds: 5);

        Assert.Equal(["no soup", "tea"], _diary);
    }

    [Fact]
    public void Whoever_she_comes_near_knows_it()
    {
        SceneObject indra = _quiet.Add("Indra");
        indra.Position = new Vector3(Stove, 0);
        pawn.EventHandler news = indra.Add(new ActorObject(GLOBAL.People, static (_, _, _) => { })).Events;
        news.OnCollisionEnterEvent += () => _diary.Add("here she is");
        news.OnCollisionExitEvent += () => _diary.Add("there she goes");

        // The first stop, at the bed, is 4 away from Indra and must bring no event; the second
        // brings the enter event, the third the exit event.
        foreach (Vector2 place in (Vector2[])[Bed, Stove, Bed])
        {
            _player.Position = place;
            _quiet.Play(seconds: 0.1f);
        }

        Assert.Equal(["here she is", "there she goes"], _diary);
    }

    private void Ask(string what, Vector2 where, bool playAction = false) =>
        _player.WalkTo(where, () => _diary.Add(what), () => _diary.Add($"no {what}"), playAction, stopDistance: 0.87f);
}
