/*
 * Taps the scene objects that carry a text and checks that the player character walks up to them
 * and the text opens. The constructor starts a new game on the driver, and Dispose ends it.
 * FindTextObjects searches the scenes that are loaded at that moment, so a test must travel to a
 * place before it looks for objects there. CenterOf then gives the point to tap, and
 * NearestWalkablePoint a spot to stand on.
 */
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
    private readonly GameDriver _driver = new();

    public TalkableObjectTests() => _driver.BeginGame();

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Tapped_gong_is_approached_and_shows_its_text()
    {
        _driver.SetTime("08:30").FastTravelTo("Kantor Pemerintahan");
        // The text belongs to a child object, so the gong is recognised by the name of its parent.
        // Single fails if there is no gong, or more than one.
        SceneObject gong = FindTextObjects().Single(static textObject => textObject.Parent!.Name.EndsWith("/gong"));
        var farFromGong = new Vector2(20, 3);
        GLOBAL.Player.Position = farFromGong;
        _driver.TapWorld(CenterOf(gong)).WaitUntilStanding();

        PlaceObject gongData = GLOBAL.CurrentScene.layout!.things.Single(static placeObject => placeObject.picture.Name.EndsWith("/gong"));
        Assert.Equal(gongData.says[0].Indonesia, _driver.ReadDialog());
        // The lower limit fails if she stands in the gong itself, the upper one if she has stayed
        // far away.
        Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, gong.Position2D), 0.5f, 2.7f);
    }

    [Fact]
    public void Every_object_with_text_can_be_tapped()
    {
        // Failures are collected instead of asserted one by one, so that one run names all objects
        // that don't react.
        List<string> tappedObjects = [], untappableObjects = [];
        using IDisposable _ = SystemLocator.ActorSystem.HideVillagers();
        foreach (SceneData place in _driver.Stage.Content.All<SceneData>().Where(static place => place.layout is not null))
        {
            SystemLocator.GameClock.Set(new Time(10, 30), new Date(2, Month.Jan, 1)); // every house is open
            if (GLOBAL.CurrentScene != place) _driver.FastTravelTo(place);
            foreach (SceneObject textObject in FindTextObjects())
            {
                // Starting at the nearest free point keeps the walk to the object short.
                GLOBAL.Player.Position = NearestWalkablePoint(textObject.Position2D);
                _driver.Wait(seconds: 1).TapWorld(CenterOf(textObject)).WaitUntilStanding();
                (_driver.CanUse("talk") ? tappedObjects : untappableObjects).Add($"{place}: {textObject.Parent}");
                // A text left open would make "talk" usable for the next object, even if that one
                // doesn't react.
                SystemLocator.DialogSystem.Abort();
            }
        }
        Assert.Empty(untappableObjects);
        // Without this check, the test would also pass if the search found no objects.
        Assert.NotEmpty(tappedObjects);
    }

    /// <summary>Objects of the current place that have a text at this hour.</summary>
    private SceneObject[] FindTextObjects() =>
    [
        .. from scene in _driver.Stage.Scenes from root in scene.Roots from child in root.Children
           where child.Name == "Talkable" && child.IsActiveInScene
           select child,
    ];

    private static Vector2 NearestWalkablePoint(Vector2 foot)
    {
        PathGrid paths = SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene)!;
        // Centres of the walkable cells in world coordinates. With an origin of (0, 0) and a cell
        // size of 0.5, cell (3, 2) gives (1.75, 1.25).
        var ground =
            from x in Enumerable.Range(0, paths.Size.X)
            from y in Enumerable.Range(0, paths.Size.Y)
            where paths.Nodes[x, y].IsWalkable
            select paths.Origin + new Vector2(x + 0.5f, y + 0.5f) * paths.CellSize;
        // MinBy throws if the grid has no walkable cell.
        return ground.MinBy(point => Vector2.DistanceSquared(point, foot));
    }

    private static Vector2 CenterOf(SceneObject textObject)
    {
        Sprite touchSprite = textObject.Components.OfType<Sprite>().First(static sprite => sprite.TouchShape is not null);
        var touchBox = (Shape.Box)touchSprite.TouchShape!;
        // The box is relative to the sprite, which is raised above the object's foot by its lift.
        return new Vector2(textObject.Position.X, textObject.Position.Y + touchSprite.Lift) + touchBox.Center;
    }
}
