using System.Numerics;
using core;
using dialog;
using environment;
using journeys;
using quest;

namespace actor.tests;

/// <summary>The goose Eni in the lane, an animal without a daily schedule.</summary>
public sealed class PersistenceMobTests : IDisposable
{
    private readonly GameDriver _driver = new();
    private readonly SceneObject _goose;

    public PersistenceMobTests()
    {
        _driver.BeginGame().GoTo("Area 1");
        _goose = _driver.Stage.Scenes.SelectMany(static scene => scene.Roots).Single(static sceneObject => sceneObject.Name == "Eni");
    }

    private Vector2 GoosePosition => new(_goose.Position.X, _goose.Position.Y);

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Tapped_goose_is_approached_and_talks_face_to_face()
    {
        SpeakerInfo speaker = default;
        SystemLocator.DialogSystem.Presenter.SpeakerShown += info => speaker = info;
        GLOBAL.Player.Position = GoosePosition - new Vector2(8, 0);
        _driver.Wait(seconds: 2).TapWorld(GoosePosition + new Vector2(0, 0.7f));

        Assert.Equal("(menatap)", _driver.ReadDialog());
        Assert.Equal(("Eni", GLOBAL.PersonPictures.Portrait("eni", Expression.Normal)), (speaker.Name, speaker.ExpressionSprite));
        Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, GoosePosition), 1, 2.7f);
        Assert.Equal((FaceDirection.Right, FaceDirection.Left),
            (GLOBAL.Player.FaceDirection, _goose.Get<pawn.Locomotion>()!.FaceDirection));
    }

    [Fact]
    public void Player_character_follows_a_tapped_goose_that_moves_away()
    {
        GLOBAL.Player.Position = GoosePosition - new Vector2(8, 0);
        _driver.Wait(seconds: 2).TapWorld(GoosePosition + new Vector2(0, 0.7f)).Wait(seconds: 0.5f);
        _goose.Get<pawn.Locomotion>()!.Position += new Vector2(2, 0);

        Assert.Equal("(menatap)", _driver.ReadDialog());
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
        Vector2 startingPoint = GLOBAL.CurrentScene.layout!.mobs.Single().at / WorldDrawable.DrawingUnits, last = GoosePosition;
        int moves = 0;
        for (int seconds = 0; seconds < 60; seconds++)
        {
            _driver.Wait(seconds: 1);
            if (GoosePosition != last) moves++;
            last = GoosePosition;
            Assert.InRange(Vector2.Distance(last, startingPoint), 0, 1.6f);
        }
        Assert.InRange(moves, 2, 40);
    }

    [Fact]
    public void Father_is_at_home_as_soon_as_the_player_character_has_married()
    {
        Assert.False(IsHome());
        SystemLocator.QuestSystem.MarkCompleted(_driver.Stage.Content.Get<QuestData>("Menikah"));
        Assert.True(IsHome());

        bool IsHome()
        {
            _driver.GoTo("Rumah Ibu");
            bool isHome = _driver.Stage.Scenes.SelectMany(static scene => scene.Roots)
                .Single(static sceneObject => sceneObject.Name == "Bapak").IsActive;
            _driver.GoTo("Area 1");
            return isHome;
        }
    }
}
