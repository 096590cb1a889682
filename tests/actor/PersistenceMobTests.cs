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
    private readonly Play _play = new();
    private readonly SceneObject _eni;

    public PersistenceMobTests()
    {
        _play.BeginGame().GoTo("Area 1");
        _eni = _play.Stage.Scenes.SelectMany(static scene => scene.Roots).Single(static thing => thing.Name == "Eni");
    }

    private Vector2 Place => new(_eni.Position.X, _eni.Position.Y);

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Tapped_goose_is_approached_and_talks_face_to_face()
    {
        SpeakerInfo speaker = default;
        SystemLocator.DialogSystem.Presenter.SpeakerShown += who => speaker = who;
        GLOBAL.Player.Position = Place - new Vector2(8, 0);
        _play.Wait(seconds: 2).TapWorld(Place + new Vector2(0, 0.7f));

        Assert.Equal("(menatap)", _play.Hear());
        Assert.Equal(("Eni", GLOBAL.PersonPictures.Portrait("eni", Expression.Normal)), (speaker.Name, speaker.ExpressionSprite));
        Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, Place), 1, 2.7f);
        Assert.Equal((FaceDirection.Right, FaceDirection.Left), (GLOBAL.Player.FaceDirection, _eni.Get<pawn.Locomotion>()!.FaceDirection));
    }

    [Fact]
    public void Player_character_follows_a_tapped_goose_that_moves_away()
    {
        GLOBAL.Player.Position = Place - new Vector2(8, 0);
        _play.Wait(seconds: 2).TapWorld(Place + new Vector2(0, 0.7f)).Wait(seconds: 0.5f);
        _eni.Get<pawn.Locomotion>()!.Position += new Vector2(2, 0);

        Assert.Equal("(menatap)", _play.Hear());
    }

    [Theory]
    [InlineData(-1.5f, FaceDirection.Left)]
    [InlineData(1.5f, FaceDirection.Right)]
    public void Goose_turns_to_the_player_character_nearby(float side, FaceDirection way)
    {
        GLOBAL.Player.Position = Place + new Vector2(side, 0);
        _play.Wait(seconds: 0.2f);

        Assert.Equal(way, _eni.Get<pawn.Locomotion>()!.FaceDirection);
    }

    [Fact]
    public void Goose_ignores_the_player_character_during_a_cutscene()
    {
        pawn.EventHandler news = _eni.Get<pawn.EventHandler>()!;
        GLOBAL.Player.Position = Place;
        _play.Wait(seconds: 0.1f);
        Assert.True(news.IsPlayerNear);

        using (SystemLocator.ActorSystem.KeepVillagersAway())
        {
            _play.Wait(seconds: 0.1f);
            Assert.False(news.IsPlayerNear);
        }
        _play.Wait(seconds: 0.1f);
        Assert.True(news.IsPlayerNear);
    }

    [Fact]
    public void Goose_moves_now_and_then_but_stays_near_her_place()
    {
        Vector2 corner = GLOBAL.CurrentScene.layout!.mobs.Single().at / WorldDrawable.DrawingUnits, last = Place;
        int moves = 0;
        for (int seconds = 0; seconds < 60; seconds++)
        {
            _play.Wait(seconds: 1);
            if (Place != last) moves++;
            last = Place;
            Assert.InRange(Vector2.Distance(last, corner), 0, 1.6f);
        }
        Assert.InRange(moves, 2, 40);
    }

    [Fact]
    public void Father_is_at_home_as_soon_as_the_player_character_has_married()
    {
        Assert.False(IsHome());
        SystemLocator.QuestSystem.SetComplete(_play.Stage.Content.Get<QuestData>("Menikah"));
        Assert.True(IsHome());

        bool IsHome()
        {
            _play.GoTo("Rumah Ibu");
            bool isHome = _play.Stage.Scenes.SelectMany(static scene => scene.Roots).Single(static one => one.Name == "Bapak").IsActive;
            _play.GoTo("Area 1");
            return isHome;
        }
    }
}
