/*
 * Plays the running game through GameDriver and watches two characters in it. The constructor
 * begins a game, goes to the lane and looks up the goose there, so each test starts from a fresh
 * game with the player's character in the same area. Tests place the player's character, tap or
 * wait, and then read the dialog, facing directions or positions. The father is looked up by
 * visiting his home before and after a quest is completed.
 */
using System.Numerics;
using core;
using dialog;
using environment;
using quest;

namespace actor.tests;

/// <summary>Characters without a daily schedule: the goose Eni in the lane, and the father at home.</summary>
public sealed class PersistenceMobTests : IDisposable
{
    // What Eni says when the player talks to her: "(stares)".
    private const string Stare = "(menatap)";

    private static readonly Vector2 s_feetToBody = new(0, 0.7f);

    private readonly GameDriver _driver = new();
    private readonly SceneObject _goose;

    public PersistenceMobTests()
    {
        _driver.BeginGame().GoTo("Area 1");
        // Single makes the setup fail at once if the loaded scenes hold no root object of this
        // name, or several.
        _goose = _driver.Stage.Scenes.SelectMany(static scene => scene.Roots).Single(static sceneObject => sceneObject.Name == "Eni");
    }

    /// <summary>
    /// Read anew on each use, because the goose moves while the game runs.
    /// </summary>
    private Vector2 GoosePosition => new(_goose.Position.X, _goose.Position.Y);

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Tapped_goose_talks_with_her_name_and_portrait()
    {
        SpeakerInfo speaker = default;
        // Subscribed before the tap, since the handler sees just the speakers shown from then on.
        SystemLocator.DialogSystem.Presenter.SpeakerShown += info => speaker = info;
        TapGooseFromAfar();

        Assert.Equal(Stare, _driver.ReadDialog());
        Assert.Equal(("Eni", GLOBAL.PersonPictures.Portrait("eni", Expression.Normal)), (speaker.Name, speaker.ExpressionSprite));
    }

    [Fact]
    public void Player_character_and_tapped_goose_stand_face_to_face()
    {
        TapGooseFromAfar();
        _driver.ReadDialog();
        Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, GoosePosition), 1, 2.7f);
        Assert.Equal((FaceDirection.Right, FaceDirection.Left),
            (GLOBAL.Player.FaceDirection, _goose.Get<pawn.Locomotion>()!.FaceDirection));
    }

    [Fact]
    public void Player_character_follows_a_tapped_goose_that_moves_away()
    {
        TapGooseFromAfar();
        _driver.Wait(seconds: 0.5f);
        // Half a second after the tap the player's character is still on the way, so the
        // conversation starts only if it heads for the goose's new place.
        _goose.Get<pawn.Locomotion>()!.Position += new Vector2(2, 0);

        Assert.Equal(Stare, _driver.ReadDialog());
    }

    [Theory]
    [InlineData(-1.5f, FaceDirection.Left)]
    [InlineData(1.5f, FaceDirection.Right)]
    public void Goose_turns_to_the_player_character_nearby(float offsetX, FaceDirection expected)
    {
        GLOBAL.Player.Position = GoosePosition + new Vector2(offsetX, 0);
        _driver.Wait(seconds: 0.2f);

        Assert.Equal(expected, _goose.Get<pawn.Locomotion>()!.FaceDirection);
    }

    [Fact]
    public void Goose_ignores_the_player_character_during_a_cutscene()
    {
        pawn.EventHandler events = _goose.Get<pawn.EventHandler>()!;
        GLOBAL.Player.Position = GoosePosition;
        _driver.Wait(seconds: 0.1f);
        Assert.True(events.IsPlayerNear);

        // The effect lasts until the returned object is disposed at the end of the block. The
        // short waits let the game update IsPlayerNear after each change.
        using (SystemLocator.ActorSystem.HideVillagers())
        {
            _driver.Wait(seconds: 0.1f);
            Assert.False(events.IsPlayerNear);
        }
        _driver.Wait(seconds: 0.1f);
        Assert.True(events.IsPlayerNear);
    }

    [Fact]
    public void Goose_moves_now_and_then_but_stays_near_its_starting_point()
    {
        // The layout stores drawing units, so the division brings the point to the scale of scene
        // positions.
        Vector2 startingPoint = GLOBAL.CurrentScene.layout!.mobs.Single().at / WorldDrawable.DrawingUnits;
        int secondsWithMovement = 0;
        for (int seconds = 0; seconds < 60; seconds++)
        {
            Vector2 previousPosition = GoosePosition;
            _driver.Wait(seconds: 1);
            if (GoosePosition != previousPosition) secondsWithMovement++;
            Assert.InRange(Vector2.Distance(GoosePosition, startingPoint), 0, 1.6f);
        }
        // The lower bound catches a goose that stands still, the upper one a goose that hardly
        // rests.
        Assert.InRange(secondsWithMovement, 2, 40);
    }

    [Fact]
    public void Father_is_at_home_as_soon_as_the_player_character_has_married()
    {
        Assert.False(VisitHomeAndFindFather());

        SystemLocator.QuestSystem.MarkCompleted(_driver.Stage.Content.Get<QuestData>("Menikah"));
        Assert.True(VisitHomeAndFindFather());
    }

    private void TapGooseFromAfar()
    {
        GLOBAL.Player.Position = GoosePosition - new Vector2(8, 0);
        // The tap point is computed after the wait has run, so it follows a goose that moved in
        // those two seconds.
        _driver.Wait(seconds: 2).TapWorld(GoosePosition + s_feetToBody);
    }

    private bool VisitHomeAndFindFather()
    {
        _driver.GoTo("Rumah Ibu");
        // An absent father is still among the root objects, just inactive. The flag is read before
        // leaving, while his scene is loaded.
        bool isFatherHome = _driver.Stage.Scenes.SelectMany(static scene => scene.Roots)
            .Single(static sceneObject => sceneObject.Name == "Bapak").IsActive;
        // Going back to the lane makes the next call enter the home anew.
        _driver.GoTo("Area 1");
        return isFatherHome;
    }
}
