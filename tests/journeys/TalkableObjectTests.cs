using System.Numerics;
using actor;
using core;
using dialog;
using environment;
using time;

namespace journeys;

/// <summary>Objects that show a text when tapped, such as gongs, notice boards and cats.</summary>
public sealed class TalkableObjectTests : IDisposable
{
    private readonly Play _play = new();

    public TalkableObjectTests() => _play.BeginGame();

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Tapped_gong_is_approached_and_shows_its_text()
    {
        _play.At("08:30").RideTo("Kantor Pemerintahan");
        SceneObject gong = Answers().Single(static answer => answer.Parent!.Name.EndsWith("/gong"));
        GLOBAL.Player.Position = new Vector2(20, 3);
        _play.TapWorld(MiddleOf(gong)).Stand();

        PlaceObject written = GLOBAL.CurrentScene.layout!.things.Single(static thing => thing.picture.Name.EndsWith("/gong"));
        Assert.Equal(written.says[0].Indonesia, _play.Hear());
        Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, new(gong.Position.X, gong.Position.Y)), 0.5f, 2.7f);
    }

    [Fact]
    public void Belongings_of_villager_appear_and_disappear_with_him()
    {
        _play.LetEverybodyCome().At("20:50").RideTo("Area 2");
        WorldNpcActor reza = Play.Villager("Reza");
        GLOBAL.Player.Position = new Vector2(42, 4);
        SceneObject jars = _play.Stage.Scenes.SelectMany(static scene => scene.Roots)
            .Single(static thing => thing.Name.EndsWith("/tip-jars"));
        Assert.False(jars.IsActive);

        _play.WaitUntil(() => SystemLocator.ActorSystem.HasSettled(reza.Data)).Wait(seconds: 2);
        Assert.True(jars.IsActive);
        _play.At("22:59").Wait(seconds: 2);
        Assert.False(jars.IsActive);
    }

    [Fact]
    public void Every_object_with_text_can_be_tapped()
    {
        var silent = new List<string>();
        using IDisposable _ = SystemLocator.ActorSystem.KeepVillagersAway();
        foreach (SceneData place in _play.Stage.Content.All<SceneData>().Where(static place => place.layout is not null))
        {
            SystemLocator.GameClock.Set(new Time(10, 30), new Date(2, Month.Jan, 1)); // every house is open
            _play.WaitUntil(() => GLOBAL.CurrentScene == place || GLOBAL.App.LoadArea(place));
            _play.Arrive(place);
            foreach (SceneObject answer in Answers())
            {
                GLOBAL.Player.Position = NearestGround(new(answer.Position.X, answer.Position.Y));
                _play.Wait(seconds: 1).TapWorld(MiddleOf(answer)).Stand();
                if (!_play.Has("talk")) silent.Add($"{place}: {answer.Parent}");
                SystemLocator.DialogSystem.Abort();
            }
        }
        Assert.Empty(silent);
    }

    /// <summary>Objects of the current place that have a text at this hour.</summary>
    private SceneObject[] Answers() =>
    [
        .. from scene in _play.Stage.Scenes from thing in scene.Roots from part in thing.Children
           where part.Name == "answer" && part.IsActiveInScene
           select part,
    ];

    private static Vector2 NearestGround(Vector2 foot)
    {
        PathGrid paths = SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene)!;
        var ground =
            from x in Enumerable.Range(0, paths.Size.X)
            from y in Enumerable.Range(0, paths.Size.Y)
            where paths.Nodes[x, y].walkable
            select paths.Origin + new Vector2(x + 0.5f, y + 0.5f) * paths.CellSize;
        return ground.MinBy(point => Vector2.DistanceSquared(point, foot));
    }

    private static Vector2 MiddleOf(SceneObject answer)
    {
        Sprite touched = answer.Components.OfType<Sprite>().First(static sprite => sprite.TouchShape is not null);
        var outline = (Shape.Box)touched.TouchShape!;
        return new Vector2(answer.Position.X, answer.Position.Y + touched.Lift) + outline.Middle;
    }
}
